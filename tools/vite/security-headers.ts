// Holds the built app to what it needs: writes the headers that its server has to send into a file beside it.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Plugin } from 'vite';

const FILE = 'headers.json';

/** The voice network answers at many machines, and at ports of its own. */
const VOICE = ['agora.io', 'sd-rtn.com'].flatMap(host => [`https://*.${host}:*`, `wss://*.${host}:*`]);

type Settings = Record<string, string | undefined>;

const originOf = (address: string) => (URL.canParse(address) ? [new URL(address).origin] : []);

/** What stands in the page itself comes with it, before any file. */
const own = (page: string, tag: string) =>
  Array.from(page.matchAll(new RegExp(`<${tag}(?: type="importmap")?>([\\s\\S]*?)</${tag}>`, 'g')), ([, text]) => {
    const mark = createHash('sha256').update(text!).digest('base64');
    return `'sha256-${mark}'`;
  });

/** What a browser is allowed to load, and from where, with these settings of the app. */
function contentPolicy(settings: Settings, page: string): string {
  const isReal = !(settings.VITE_FIREBASE_PROJECT ?? 'demo').startsWith('demo');
  const isCounting = Boolean(settings.VITE_FIREBASE_MEASUREMENT_ID);
  const isCardReal = Boolean(settings.VITE_CARD_LIBRARY);
  const places = [
    'API_ADDRESS',
    'SOCKET_ADDRESS',
    'MAPS_ADDRESS',
    'GEOCODING_ADDRESS',
    'TRANSLATION_ADDRESS',
    'MAP_STYLE',
    'CRASH_REPORTS',
    'VOICE_ADDRESS',
  ].flatMap(name => originOf(settings[`VITE_${name}`] ?? ''));
  const rules = {
    'default-src': ["'none'"],
    'script-src': [
      "'self'",
      ...own(page, 'script'),
      isCounting && 'https://www.googletagmanager.com',
      ...(isCardReal ? ['https://js.stripe.com', 'https://*.js.stripe.com'] : []),
    ],
    'style-src': ["'self'", ...own(page, 'style')],
    'font-src': ["'self'"],
    // Records name pictures anywhere.
    'img-src': ["'self'", 'blob:', 'data:', 'https:'],
    'media-src': ["'self'", 'blob:', 'data:'],
    'worker-src': ["'self'", 'blob:'],
    'manifest-src': ["'self'"],
    'connect-src': [
      "'self'",
      'blob:',
      'data:',
      ...places,
      ...places.map(place => place.replace(/^http/, 'ws')),
      isReal && 'https://*.googleapis.com',
      ...(settings.VITE_VOICE_APP_ID ? VOICE : []),
      isCardReal && 'https://api.stripe.com',
      ...(isCounting ? ['https://*.google-analytics.com', 'https://*.analytics.google.com'] : []),
    ],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
    // A payment leads on to any bank or operator.
    'frame-src': ["'self'", 'https:'],
    'frame-ancestors': ["'self'"],
  };
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...new Set(sources.filter(Boolean))].join(' '))
    .join('; ');
}

export function securityHeaders(): Plugin {
  let settings: Settings;
  return {
    name: 'security-headers',
    configResolved({ env }) {
      settings = env;
    },
    generateBundle: {
      // Once the page is there too.
      order: 'post',
      handler(_, bundle) {
        const page = bundle['index.html'];
        const html = page?.type === 'asset' ? String(page.source) : '';
        const headers = {
          'Content-Security-Policy': contentPolicy(settings, html),
          'Permissions-Policy': 'geolocation=(self), microphone=(self), camera=(self), payment=(), usb=(), serial=()',
          'Referrer-Policy': 'strict-origin',
          'Cross-Origin-Opener-Policy': 'same-origin',
          // Only heard over https.
          'Strict-Transport-Security': 'max-age=31536000',
          'X-Content-Type-Options': 'nosniff',
        };
        this.emitFile({ type: 'asset', fileName: FILE, source: JSON.stringify(headers, undefined, 2) });
      },
    },
    // The journeys drive the built app under the same rules. The simulated document database has names of its own.
    configurePreviewServer({ config, middlewares }) {
      const headers: Record<string, string> = JSON.parse(readFileSync(resolve(config.build.outDir, FILE), 'utf8'));
      const policy = headers['Content-Security-Policy']!;
      headers['Content-Security-Policy'] = policy.replace("connect-src 'self'", '$& http://*.localhost:*');
      middlewares.use((request, response, next) => {
        if (!request.url!.startsWith('/simulator')) response.setHeaders(new Map(Object.entries(headers)));
        next();
      });
    },
  };
}
