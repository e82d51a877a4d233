// What the build puts around each import() (tools/vite/imports.ts).

type Import = (load: () => Promise<unknown>, files?: string[]) => Promise<unknown>;

/** The files that are on their way. */
const coming = new Map<string, Promise<void>>();

/** Also runs in the page before everything else (tools/vite/first-files.ts), and uses nothing from around it. */
export async function fetchFile(address: string): Promise<void> {
  const answer = await fetch(address);
  await answer.arrayBuffer();
  // A server in trouble may answer with a page of its own.
  const isPage = answer.headers.get('Content-Type')?.startsWith('text/html');
  if (!answer.ok || isPage) throw new Error(`${address} did not come: ${answer.status}`);
}

/**
 * Most phones' browsers take a module that did not come once for missing until the app starts anew. So its files are fetched
 * first, which can be done again and again, and only then imported.
 */
export const fetchFirst =
  (importWith: Import): Import =>
  async (load, files = []) => {
    // What the page has asked for already, by itself or for an import.
    const parts = document.querySelectorAll<HTMLLinkElement | HTMLScriptElement>('link, script');
    const asked = new Set(Array.from(parts, part => ('href' in part ? part.href : part.src)));
    // Files name each other by what stays.
    const missing = files.map(name => import.meta.resolve(`/${name}`)).filter(address => !asked.has(address));
    for (const address of missing) {
      if (!coming.has(address))
        coming.set(
          address,
          fetchFile(address).finally(() => coming.delete(address)),
        );
    }
    try {
      await Promise.all(missing.map(address => coming.get(address)));
    } catch (error) {
      return importWith(() => Promise.reject(error));
    }
    return importWith(load, files);
  };
