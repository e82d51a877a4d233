// The library that cuts photos to size, loaded with the first photo, and made to keep its frame on the photo.

const edges = ['n', 'e', 's', 'w', 'ne', 'nw', 'se', 'sw'];
const template = `<cropper-canvas scale-step="0.1">
  <cropper-image scalable translatable initial-fit="contain" min-fit="cover" max-inset="0"></cropper-image>
  <cropper-shade hidden></cropper-shade>
  <cropper-selection min-inset="0" movable resizable>
    <cropper-grid role="grid" bordered covered></cropper-grid>
    <cropper-handle action="move" theme-color="transparent"></cropper-handle>
    ${edges.map(edge => `<cropper-handle action="${edge}-resize" theme-color="#00983a"></cropper-handle>`).join('')}
  </cropper-selection>
</cropper-canvas>`;

export async function openCropper(photo: Blob, container: HTMLElement) {
  const { default: Cropper } = await import('cropperjs');
  const address = URL.createObjectURL(photo);
  const image = Object.assign(new Image(), { src: address });
  await image.decode().catch((error: unknown) => {
    URL.revokeObjectURL(address);
    throw error;
  });
  const ratio = image.naturalWidth / image.naturalHeight;
  // Its box takes the photo's proportions before the library measures it.
  container.style.setProperty('--ratio', String(ratio));
  const cropper = new Cropper(image, { container, template });
  const selection = cropper.getCropperSelection()!;
  const picture = cropper.getCropperImage()!;
  await picture.$ready();
  /** The largest frame of a proportion, in the middle; by itself that of the whole photo. */
  const frame = (wanted = ratio): void => {
    const room = container.getBoundingClientRect();
    const width = Math.floor(Math.min(room.width, room.height * wanted));
    const height = Math.floor(width / wanted);
    selection.$change((room.width - width) / 2, (room.height - height) / 2, width, height);
  };
  frame();
  return {
    ratio,
    frame,
    /** What lies in the frame, dot for dot. */
    async cut(): Promise<Blob> {
      const [scale] = picture.$getTransform();
      const canvas = await selection.$toCanvas({
        width: Math.round(selection.width / scale!),
        // A JPEG has no clear parts, and what is written on them would be lost in black.
        beforeDraw(pen, { width, height }) {
          pen.fillStyle = '#fff';
          pen.fillRect(0, 0, width, height);
        },
      });
      return new Promise((done, fail) =>
        canvas.toBlob(part => (part ? done(part) : fail(new Error('The photo is too large'))), 'image/jpeg', 0.9),
      );
    },
    end(): void {
      cropper.destroy();
      URL.revokeObjectURL(address);
    },
  };
}
