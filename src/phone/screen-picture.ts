// A picture of the app's own screen, and what the driver draws on it.

export interface Line {
  colour: string;
  /** Shares of the picture's width and height. */
  points: readonly (readonly [x: number, y: number])[];
}

interface ScreenPicture {
  take(): Promise<Blob>;
  /** The picture with the lines on it, for somebody else to look at. */
  draw(picture: Blob, lines: readonly Line[]): Promise<Blob>;
  /**
   * For what cannot be copied with the rest of the page, such as a map: `show` puts a picture of it in its place and
   * answers how to take that away again.
   */
  standIn(show: () => () => void): () => void;
}

const standIns = new Set<() => () => void>();
/** Small enough for a mobile network, and texts stay readable. */
const quality = 0.8;

export const screenPicture: ScreenPicture = {
  async take() {
    const { snapdom } = await import('@zumer/snapdom');
    const hide = Array.from(standIns, show => show());
    try {
      return await snapdom.toBlob(document.getElementById('root')!, {
        type: 'jpeg',
        quality,
        dpr: 1.5,
        backgroundColor: '#fff',
        clip: 'viewport',
        // Other pages lie beneath the one that is seen.
        exclude: '[data-covered]',
        excludeMode: 'remove',
      });
    } finally {
      for (const end of hide) end();
    }
  },

  async draw(picture, lines) {
    const image = await createImageBitmap(picture);
    const { width, height } = image;
    const canvas = new OffscreenCanvas(width, height);
    const pen = canvas.getContext('2d')!;
    pen.drawImage(image, 0, 0);
    image.close();
    Object.assign(pen, { lineWidth: width / 80, lineCap: 'round', lineJoin: 'round' });
    for (const { colour, points } of lines) {
      pen.strokeStyle = colour;
      pen.beginPath();
      // A tap leaves a dot.
      for (const [x, y] of [points[0]!, ...points]) pen.lineTo(x * width, y * height);
      pen.stroke();
    }
    return canvas.convertToBlob({ type: 'image/jpeg', quality });
  },

  standIn(show) {
    standIns.add(show);
    return () => void standIns.delete(show);
  },
};
