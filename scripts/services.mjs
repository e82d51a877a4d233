// The services behind the app's own server, and what their settings are called.
const { env } = process;

/** How long a service may say nothing, in ms. */
export const patience = Number(env.SERVICE_TIMEOUT ?? 180) * 1000;

/** The map keys never leave this server. */
const mapKey = path => (path.startsWith('/place/') ? (env.MAPS_PLACES_KEY ?? env.MAPS_KEY) : env.MAPS_KEY);

/** What the app asks the map platform for: anybody can ask for more, and each question costs. */
const MAPS = [
  '/directions/json',
  '/distancematrix/json',
  '/place/autocomplete/json',
  '/place/details/json',
  '/staticmap',
];

/** Our path, the setting with the service's address, what it is, and the only paths in it that are forwarded. */
export const services = [
  { path: '/api', setting: 'API_ADDRESS', what: 'the REST back end', isOurs: true },
  { path: '/socket.io', setting: 'SOCKET_ADDRESS', what: 'the Socket.IO server, with its path', isOurs: true },
  { path: '/maps/api', setting: 'MAPS_ADDRESS', what: 'the map platform’s web services', key: mapKey, only: MAPS },
  {
    path: '/geocoding',
    setting: 'GEOCODING_ADDRESS',
    what: 'the reverse-geocoding service',
    only: ['/photon/reverse'],
  },
  { path: '/translation', setting: 'TRANSLATION_ADDRESS', what: 'the translation service', only: ['/translate'] },
].map(service => ({ ...service, address: env[service.setting]?.replace(/\/$/, '') }));

/** A sentence for each setting that cannot be meant, and for each that is missing. */
export const settingFaults = () => [
  ...services
    .filter(({ address }) => address && !(/^https?:\/\/[^?#]+$/.test(address) && URL.canParse(address)))
    .map(({ setting }) => `${setting} has to be a whole address, like https://api.example.bj`),
  ...(patience > 0 ? [] : ['SERVICE_TIMEOUT has to be a number of seconds']),
];
export const missingSettings = () => [
  ...services
    .filter(({ address }) => !address)
    .map(({ setting, what, path }) => `${setting} is not set (${what}): ${path} is answered with an error`),
  ...(env.MAPS_KEY ? [] : ['MAPS_KEY is not set: the map platform refuses requests without a key']),
  ...['VOICE_APP_ID', 'VOICE_CERTIFICATE']
    .filter(setting => !env[setting])
    .map(setting => `${setting} is not set (the voice network): nobody can call`),
];
