// Photos from the phone's rear camera or its gallery, upright and never larger than the phone can carry.
interface Photos {
  /** Asked for by a tap, and just as the camera made it; none when the driver took none. */
  choose(from: 'camera' | 'gallery'): Promise<Blob | undefined>;
  /** Takes a weak phone seconds for a large one; none when the browser cannot read it. */
  read(file: Blob): Promise<Blob | undefined>;
  /** The same photo as a JPEG, shrunk until it is 1920 dots wide or 1080 high; a smaller one keeps its size. */
  shrink(photo: Blob): Promise<Blob>;
}

/** The longest side in dots: more would only fill the phone's memory. */
const LONGEST = 4096;

/** Tells the size without taking the whole photo into memory; fails for what is no picture. */
async function measure(photo: Blob): Promise<{ width: number; height: number }> {
  const image = new Image();
  const address = URL.createObjectURL(photo);
  try {
    await new Promise((done, fail) => {
      image.onload = done;
      image.onerror = () => fail(new Error('This file is no picture that the browser can read'));
      image.src = address;
    });
    return { width: image.naturalWidth, height: image.naturalHeight };
  } finally {
    URL.revokeObjectURL(address);
  }
}

/** Made smaller while it is read. */
async function draw(photo: Blob, width: number, height: number, quality: number): Promise<Blob> {
  const picture = await createImageBitmap(photo, { resizeWidth: width, resizeHeight: height, resizeQuality: 'high' });
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d')!;
  // A JPEG has no clear parts.
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, width, height);
  pen.drawImage(picture, 0, 0);
  picture.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

const scaled = (size: { width: number; height: number }, by: number) =>
  [Math.round(size.width * by), Math.round(size.height * by)] as const;

export const photos: Photos = {
  async choose(from) {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', hidden: true });
    if (from === 'camera') input.capture = 'environment';
    // The browser throws away one that stands nowhere, also while the driver takes the photo: it would never arrive.
    document.body.append(input);
    await new Promise(done => {
      input.onchange = done;
      input.oncancel = done;
      input.click();
    });
    input.remove();
    return input.files?.[0];
  },
  async read(file) {
    try {
      const size = await measure(file);
      const by = LONGEST / Math.max(size.width, size.height);
      return by < 1 ? await draw(file, ...scaled(size, by), 0.95) : file;
    } catch (error) {
      console.warn(`A photo was not taken. ${String(error)}`);
      return undefined;
    }
  },
  async shrink(photo) {
    const size = await measure(photo);
    return draw(photo, ...scaled(size, 1 / Math.max(1, Math.min(size.width / 1920, size.height / 1080))), 0.7);
  },
};
