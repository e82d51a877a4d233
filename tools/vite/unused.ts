// Leaves out what packages bring for abilities that the app has no use for.
import type { Plugin } from 'vite';

/** Each with what others import from it. */
const UNUSED: Record<string, string[]> = {
  // A second format for the tiles of a map.
  '@maplibre/mlt': ['GEOMETRY_TYPE', 'decodeTile'],
  // PNG pictures in PDF files: invoices are drawn.
  'fast-png': ['decode'],
  // Text patterns in questions to the document database.
  re2js: ['RE2JS'],
};

export const unused = (): Plugin => ({
  name: 'unused',
  apply: 'build',
  enforce: 'pre',
  load(id) {
    const name = Object.keys(UNUSED).find(name => id.includes(`/node_modules/${name}/`));
    if (!name) return undefined;
    const names = UNUSED[name]!.map(imported => `missing as ${imported}`).join();
    return `const missing = () => { throw new Error('The build leaves out ${name}.'); };\nexport { ${names} };`;
  },
});
