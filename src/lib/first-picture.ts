// The first picture of the app: what the driver does not see in it waits until it stands, and slows it down no more.

let settle!: () => void;
const standing = new Promise<void>(done => (settle = done));

export const firstPicture = {
  /** Told by whoever draws its last part. */
  complete: () => settle(),
  whenComplete: () => standing,
};

const { document: page } = globalThis as { document?: { hidden: boolean } };
// Nobody looks, or its last part takes long: ride offers must come all the same.
if (!page || page.hidden) settle();
else setTimeout(settle, 8000);
