// Cuts the app into files, so that a screen brings what it needs and a new release changes few of them.
import type { Rolldown } from 'vite';

type Group = Exclude<Rolldown.CodeSplittingOptions['groups'], undefined>[number];

/** The app's own code, with the icons in it. */
const OWN = /^(?!.*node_modules)|lucide-react|simple-icons/;
/** The screens of one subject; the sub-folders of a large one belong to it. */
const SUBJECT = /\/src\/features\/(\w+)\//;
/** What a driver needs on the road, and what every start of the Android package loads: phones fetch it ahead (tools/vite/service-worker.ts). */
const ROAD =
  /\/src\/(features\/(offers|rides|history|places|home|shell)\/|phone\/android\.|services\/documents-as-pushes\.)/;

const road = new Map<string, boolean>();
/** Whether one of the road's screens uses a module. */
function isOnRoad(id: string, chunking: Rolldown.ChunkingContext): boolean {
  const known = road.get(id);
  if (known !== undefined) return known;
  road.set(id, false);
  const { importers = [], dynamicImporters = [] } = chunking.getModuleInfo(id) ?? {};
  const found = ROAD.test(id) || [...importers, ...dynamicImporters].some(user => isOnRoad(user, chunking));
  road.set(id, found);
  return found;
}

/** Phones know a file by its name from one release to the next, and many packages call theirs "index". */
export function nameOf({ facadeModuleId }: Rolldown.PreRenderedChunk): string {
  const [, folder] = /.*node_modules\/@?(.*)\//.exec(facadeModuleId ?? '') ?? [];
  return `assets/${folder?.replaceAll('/', '-') ?? '[name]'}-[hash].js`;
}

type File = Rolldown.OutputAsset | Rolldown.OutputChunk;

const chunkWith = (module: string, bundle: Rolldown.OutputBundle) =>
  Object.values<File>(bundle).find(file => file.type === 'chunk' && file.moduleIds.some(id => id.endsWith(module)));
export const isBuilt = (module: string, bundle: Rolldown.OutputBundle) => chunkWith(module, bundle) !== undefined;

/** The file with this module, behind the files that it imports. */
export function chunksWith(module: string, bundle: Rolldown.OutputBundle): Rolldown.OutputChunk[] {
  const found = new Set<Rolldown.OutputChunk>();
  const add = (file?: File) => {
    if (file?.type !== 'chunk' || found.has(file)) return;
    for (const name of file.imports) add(bundle[name]);
    found.add(file);
  };
  add(chunkWith(module, bundle));
  if (!found.size) throw new Error(`The build counts on ${module}, which is no part of the app.`);
  return [...found];
}

export const groups: Group[] = [
  // What every screen needs, in one file that a new release seldom changes.
  {
    name: 'base',
    test: /node_modules\/(react|react-dom|scheduler|mobx|mobx-react-lite)\/|preload-helper|\/src\/phone\/imports\./,
  },
  // What else the first screen needs, in one file too: each further one costs time on a mobile network.
  { name: 'start', test: OWN, tags: ['$initial'] },
  // What the sign-in and the home screen share.
  {
    name: 'driver',
    test: /src\/(holders\/AppProvider|flow\/(act|entry)|data\/operations\/sign-in)\.ts$|icons\/circle-question-mark/,
  },
  { name: 'sign-in', test: /src\/features\/accounts\/LoginPage\.tsx$/ },
  {
    name: 'first-home',
    test: /src\/(features\/(shell\/HomePage|home\/HomeWithoutCourse)|app\/after-first-screen|services\/current-ride)\.tsx?$/,
  },
  // Packages stay as they are when the code around them changes.
  // The page and the map's worker share the one, and the page alone has the other.
  { name: 'map-tiles', test: /node_modules\/@?maplibre/, minShareCount: 2 },
  { name: 'map-library', test: /node_modules\/maplibre-gl\/src\/index\.ts$/ },
  { name: 'pdf-library', test: /node_modules\/(jspdf|jspdf-autotable)\// },
  { name: 'socket-library', test: /node_modules\/socket\.io-client\// },
  { name: 'voice-library', test: /node_modules\/agora-rtc-sdk-ng\// },
  // What any page may show, but no first picture does.
  {
    name: 'dialogs',
    test: /src\/ui\/(pages\/(QuestionPanel|ReasonPanel|SilentHint|UpdatePrompt)|fields\/CustomDatePicker)\.tsx$/,
  },
  {
    debugName: 'shared',
    name: (id, chunking) => (isOnRoad(id, chunking) ? 'shared' : 'shared-further'),
    test: id => OWN.test(id) && !/src\/(features|app)/.test(id),
    minShareCount: 2,
  },
  { name: 'landing', test: /accounts\/LandingPage\.tsx$/ },
  { name: 'permissions', test: /accounts\/PermissionsManagerPage\.tsx$/ },
  { debugName: 'subjects', name: id => SUBJECT.exec(id)?.[1], test: SUBJECT },
  { name: 'development', test: /src\/app\/development/ },
];
