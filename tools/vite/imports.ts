// Lets the app ask again for a part that the network did not bring (src/phone/imports.ts).
import type { Plugin } from 'vite';

/** The build's own part of each import(). */
const HELPER = '\0vite/preload-helper.js';
const NAME = 'export const __vitePreload =';

export const imports = (): Plugin => ({
  name: 'imports',
  apply: 'build',
  config: () => ({
    build: {
      modulePreload: {
        // Of a part in one file, the build would name none.
        resolveDependencies: (file, others, { hostType }) => (hostType === 'js' && !others.length ? [file] : others),
      },
    },
  }),
  transform(code, id) {
    if (id !== HELPER) return undefined;
    if (!code.includes(NAME)) throw new Error('The build has another name for what it puts around an import().');
    const helper = code.replace(NAME, 'const preload =');
    return `import { fetchFirst } from '/src/phone/imports.ts';\n${helper}\n${NAME} fetchFirst(preload);`;
  },
});
