// Files that the app keeps in the browser's own storage, and the way out of it: to the phone's viewer.
import { clock } from './clock';

interface Files {
  read(name: string): Promise<Blob | undefined>;
  write(name: string, file: Blob): Promise<void>;
  remove(name: string): Promise<void>;
  clear(): Promise<void>;
  /** Lets go of all others, but for those whose names begin with one of these. */
  keepNewest(count: number, beginnings: string[]): Promise<void>;
  /** Shows a document where the browser has a viewer for it; elsewhere it is downloaded, and the phone offers its own. */
  open(file: File): void;
}

const folder = () => caches.open('files');
/** The browser keeps files by address; no request ever goes to these. */
const address = (name: string) => `/files/${encodeURIComponent(name)}`;
/** What a full phone has refused lasts as long as the app is open. */
const refused = new Map<string, Blob>();

export const files: Files = {
  async read(name) {
    return refused.get(name) ?? (await (await folder()).match(address(name)))?.blob();
  },
  async write(name, file) {
    try {
      await (await folder()).put(address(name), new Response(file));
      refused.delete(name);
    } catch (error) {
      console.warn(`The phone does not keep a file beyond this run of the app. ${String(error)}`);
      refused.set(name, file);
    }
  },
  async remove(name) {
    refused.delete(name);
    await (await folder()).delete(address(name));
  },
  async clear() {
    refused.clear();
    await caches.delete('files');
  },
  async keepNewest(count, beginnings) {
    const all = await folder();
    const wanted = beginnings.map(address);
    // They come in the order in which they were written.
    const old = (await all.keys()).slice(0, -count).map(({ url }) => new URL(url).pathname);
    await Promise.all(old.map(file => wanted.some(beginning => file.startsWith(beginning)) || all.delete(file)));
  },
  open(file) {
    const address = URL.createObjectURL(file);
    clock.after(60_000, () => URL.revokeObjectURL(address));
    // The browser refuses a new page when the driver's tap is too long ago.
    if (navigator.pdfViewerEnabled && window.open(address)) return;
    const link = document.createElement('a');
    link.href = address;
    link.download = file.name;
    link.click();
  },
};
