// Every setting of the app: its environment variable, a default that works with the simulator, and what it is.

// A worker or a test run without Vite has no such object.
const env: Record<string, string | undefined> = import.meta.env ?? {};
const own = (path: string) => (typeof location === 'undefined' ? 'http://localhost' : location.origin) + path;
/** Good enough for a try: `npm run build` names the settings that a company has left so. */
const sample = (value: string) => value;
/** Paths follow it, with a slash of their own. */
const base = (address: string) => address.replace(/\/$/, '');

export const settings = {
  /** How long the logo stands at the least when the app starts, in ms. */
  logoTime: Number(env.VITE_LOGO_TIME ?? 2000),
  /** Where the REST back end is asked; our own server forwards it. */
  apiAddress: env.VITE_API_ADDRESS ?? own('/api'),
  /** The back end's public address, under which records name pictures and files. */
  publicAddress: base(env.VITE_PUBLIC_ADDRESS ?? sample(own('/api'))),
  /** Where the Socket.IO connection goes (path "/socket.io"). */
  socketAddress: env.VITE_SOCKET_ADDRESS ?? own(''),
  /** The map platform's web services, reached through our own server, which adds the key. */
  mapsAddress: env.VITE_MAPS_ADDRESS ?? own('/maps/api'),
  /** The map platform's web site, whose directions open in the phone's map app. */
  mapsWebsite: env.VITE_MAPS_WEBSITE ?? 'https://www.google.com',
  /** The reverse-geocoding service. */
  geocodingAddress: env.VITE_GEOCODING_ADDRESS ?? own('/geocoding'),
  /** The machine-translation service. */
  translationAddress: env.VITE_TRANSLATION_ADDRESS ?? own('/translation'),
  /** The style of the map; the default one needs no tile service. */
  mapStyle: env.VITE_MAP_STYLE ?? sample(own('/map/style.json')),
  /** Where maps begin until the phone has found its position. */
  startPlace: {
    latitude: Number(env.VITE_START_LATITUDE ?? 6.3903026),
    longitude: Number(env.VITE_START_LONGITUDE ?? 2.3880754),
  },
  /** The card vendor's script, which comes when somebody pays by card. */
  cardLibrary: env.VITE_CARD_LIBRARY ?? sample(own('/simulator/payments/stripe.js')),
  /** The document database's project and public key; "demo" projects use the simulator. */
  firebaseProject: env.VITE_FIREBASE_PROJECT ?? sample('demo-driver'),
  firebaseApiKey: env.VITE_FIREBASE_API_KEY ?? sample('demo'),
  firebaseAppId: env.VITE_FIREBASE_APP_ID ?? sample('demo'),
  /** Where the screens that drivers open are counted; empty switches the counting off. */
  firebaseMeasurementId: env.VITE_FIREBASE_MEASUREMENT_ID ?? '',
  /** The sender's id and public key for push messages; empty switches the phone's push token off. */
  pushSenderId: env.VITE_PUSH_SENDER_ID ?? '',
  pushKey: env.VITE_PUSH_KEY ?? '',
  /** Where the platform's support answers: the phone number with its dialling code, and the links of its chats. */
  supportPhone: env.VITE_SUPPORT_PHONE ?? sample('2290161000000'),
  supportWhatsApp: env.VITE_SUPPORT_WHATSAPP ?? sample(own('/simulator')),
  supportTelegram: env.VITE_SUPPORT_TELEGRAM ?? sample(own('/simulator')),
  /** The platform's own pages, and its address for mail. */
  facebook: env.VITE_FACEBOOK ?? sample(own('/simulator')),
  instagram: env.VITE_INSTAGRAM ?? sample(own('/simulator')),
  tiktok: env.VITE_TIKTOK ?? sample(own('/simulator')),
  twitter: env.VITE_TWITTER ?? sample(own('/simulator')),
  linkedin: env.VITE_LINKEDIN ?? sample(own('/simulator')),
  contactMail: env.VITE_CONTACT_MAIL ?? sample('mailto:contact@exemple.bj'),
  /** Where the app can be rated. */
  storePage: env.VITE_STORE_PAGE ?? sample(own('/simulator')),
  /** Who issues the invoices: the company with its trade-register reference, and where it is found. */
  issuerCompany: env.VITE_ISSUER_COMPANY ?? sample('Kavindo SARL | RCCM RB/COT/26 B 00000'),
  issuerStreet: env.VITE_ISSUER_STREET ?? sample('Boulevard de la Marina'),
  issuerTown: env.VITE_ISSUER_TOWN ?? sample('Cotonou, Bénin'),
  issuerPhone: env.VITE_ISSUER_PHONE ?? sample('+229 01 61 00 00 00'),
  issuerMail: env.VITE_ISSUER_MAIL ?? sample('facturation@exemple.bj'),
  /** The platform's public web page, on which shared trips are found. */
  servicesPage: base(env.VITE_SERVICES_PAGE ?? sample(own(''))),
  /** Who insures the rides, by the name that drivers know. */
  insurer: env.VITE_INSURER ?? sample('Kavindo Assur'),
  /** The voice network's id of this app; empty switches calls off. */
  voiceAppId: env.VITE_VOICE_APP_ID ?? '',
  /** Our own server, which signs the channels of calls. */
  voiceAddress: env.VITE_VOICE_ADDRESS ?? own('/voice'),
  /** Where crash reports go; empty switches them off. */
  crashReports: env.VITE_CRASH_REPORTS ?? '',
};
