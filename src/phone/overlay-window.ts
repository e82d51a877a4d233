// A small window above other apps: to the browser it is a video, whose pictures are drawn here.
import { visibility } from './visibility';

interface OverlayWindow {
  /** Shows two lines; the browser opens the window only within seconds of a touch, else the next touch opens it. */
  show(title: string, line: string): void;
  hide(): void;
}

// Phones allow no flatter window, and show it about this small: each further pixel is copied for nothing.
const WIDTH = 470;
const HEIGHT = 200;
const LOGO = '/icons/icon-192.png';

/** "due" waits for a touch; "closed" by the driver, who is not asked again before the next `show` after a `hide`. */
let state: 'hidden' | 'due' | 'open' | 'closed' = 'hidden';
let parts: { video: HTMLVideoElement; pen: CanvasRenderingContext2D; logo: HTMLImageElement } | undefined;

function create() {
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  const pen = canvas.getContext('2d')!;
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true });
  video.srcObject = canvas.captureStream();
  video.addEventListener('leavepictureinpicture', left);
  addEventListener('pointerup', open, { capture: true });
  return { video, pen, logo: Object.assign(new Image(), { src: LOGO }) };
}

async function open() {
  if (state !== 'due' || !parts) return;
  try {
    await parts.video.play();
    await parts.video.requestPictureInPicture();
    if (state === 'due') state = 'open';
    else await document.exitPictureInPicture();
  } catch {
    // No touch in the last seconds: the next one tries again.
    parts.video.pause();
  }
}

function left() {
  parts!.video.pause();
  if (state !== 'open') return;
  state = 'closed';
  // Or it has brought the driver back to the app, which they may leave again.
  const stop = visibility.watch(visible => {
    if (visible && state === 'closed') state = 'due';
  });
  setTimeout(stop, 2000);
}

export const overlayWindow: OverlayWindow = {
  show(title, line) {
    if (!document.pictureInPictureEnabled) return;
    const { pen, logo } = (parts ??= create());
    pen.fillStyle = '#fff';
    pen.fillRect(0, 0, WIDTH, HEIGHT);
    // One that has failed is complete as well: it gets another try each time the window opens.
    if (logo.naturalWidth > 0) pen.drawImage(logo, 24, 50, 100, 100);
    else if (logo.complete && state === 'hidden') logo.src = LOGO;
    pen.fillStyle = '#30313f';
    pen.font = '600 32px Nunito, sans-serif';
    pen.fillText(title, 148, 82);
    pen.font = '700 56px Nunito, sans-serif';
    pen.fillText(line, 148, 146);
    if (state !== 'hidden') return;
    state = 'due';
    void open();
  },
  hide() {
    if (state === 'open') void document.exitPictureInPicture();
    state = 'hidden';
  },
};
