// Sends crashes to the platform's crash reports, without headers, bodies or the values in addresses.
import { settings } from '../lib/settings';

async function load() {
  const { browserTracingIntegration, captureException, init } = await import('@sentry/browser');
  init({
    dsn: settings.crashReports,
    tracesSampleRate: 1,
    // A ride is asked for every second: reports on each request would cost the driver more than the ride's own.
    integrations: [browserTracingIntegration({ traceFetch: false, traceXHR: false })],
    dataCollection: { userInfo: false, cookies: false, httpHeaders: false, httpBodies: [], urlQueryParams: false },
  });
  return captureException;
}

/** Listens at once, so that it hears of a failing start too, and loads what sends the reports behind the first screen. */
export function startCrashReports(): void {
  if (!settings.crashReports) return;
  const early: unknown[] = [];
  const keep = (event: ErrorEvent | PromiseRejectionEvent) =>
    void early.push('reason' in event ? event.reason : event.error);
  addEventListener('error', keep);
  addEventListener('unhandledrejection', keep);
  const begin = async () => {
    const send = await load().catch(() => undefined);
    // On the road its file may need a second try.
    if (!send) {
      setTimeout(begin, 30_000);
      return;
    }
    removeEventListener('error', keep);
    removeEventListener('unhandledrejection', keep);
    for (const error of early) send(error);
  };
  setTimeout(begin, 3000);
}
