// Lets the picture of a card move into the sheet that the card has opened.

const MS = 300;

export function moveInto(picture: Element, from: Element): void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const sheet = picture.closest('[role=dialog]')!;
  const over = sheet.parentElement!;
  const around = over.getBoundingClientRect();
  // The sheet is still on its way up.
  const rise = sheet.getBoundingClientRect().bottom - around.bottom;
  const place = (element: Element, higher = 0) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const edges = { left: left - around.left, top: top - around.top - higher, width, height };
    return Object.fromEntries(Object.entries(edges).map(([edge, length]) => [edge, `${length}px`]));
  };
  const copy = from.cloneNode(true) as HTMLElement;
  copy.style.position = 'absolute';
  over.append(copy);
  const look = ({ borderRadius }: CSSStyleDeclaration) => ({ borderRadius });
  const steps = [
    { ...place(from), ...look(getComputedStyle(from)) },
    { ...place(picture, rise), ...look(getComputedStyle(picture)) },
  ];
  copy.animate(steps, { duration: MS, easing: 'ease-in-out' }).onfinish = () => copy.remove();
  picture.animate({ opacity: [0, 0] }, MS);
}
