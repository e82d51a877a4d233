// A driver at work: looks at the screen, and taps what leads on among what a finger can reach there.
import type { Page } from '@playwright/test';
import { field, label, pressBack, role, screen } from '../../journeys/find';
import { ANSWERS, DESTINATION } from './rides';

export interface Point {
  x: number;
  y: number;
}

/** What is shown, and the buttons within reach by their texts, each with its middle. */
export async function look(page: Page) {
  const { buttons, ...seen } = await page.evaluate(async () => {
    const middle = (element: Element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return { x: x + width / 2, y: y + height / 2 };
    };
    const all = [...document.querySelectorAll('button')].map(button => ({ button, ...middle(button) }));
    // Nobody taps what still moves.
    await new Promise(done => setTimeout(done, 100));
    const isWithinReach = ({ button, x, y }: (typeof all)[number]) => {
      const now = middle(button);
      return now.x === x && now.y === y && !button.disabled && button.contains(document.elementFromPoint(x, y));
    };
    return {
      buttons: all
        .filter(isWithinReach)
        .map(({ button, x, y }) => [button.ariaLabel ?? button.textContent, { x, y }] as const),
      /** The idle home screen, with nothing over it. */
      isHome: document.querySelector('[data-body=HomeWithoutCourse]:not([inert] *)') !== null,
      text: document.body.innerText,
    };
  });
  return { buttons: new Map(buttons), ...seen };
}
export type View = Awaited<ReturnType<typeof look>>;

/** Taps a button of the view, and writes what the app wants to know with it; gives the place of the tap. */
export async function tap(page: Page, { buttons }: View, name: string): Promise<Point> {
  const write = async (name: string, text: string) => {
    const box = field(page, name);
    if ((await box.isVisible()) && !(await box.inputValue())) await box.fill(text);
  };
  if (ANSWERS.includes(name)) {
    await write('Numéro WhatsApp client', '0162000001');
    await write('Veuillez renseigner le motif ici', 'Crevaison');
  }
  const place = buttons.get(name)!;
  // The driver looks where the finger goes: the buttons may have changed.
  const below = await page.evaluate(({ x, y }) => {
    const button = document.elementFromPoint(x, y)?.closest('button');
    return button?.ariaLabel ?? button?.textContent;
  }, place);
  if (below !== name) return place;
  await page.touchscreen.tap(place.x, place.y);
  if (name === DESTINATION) await chooseDestination(page).catch(() => pressBack(page));
  return place;
}

/** Fails without a network; then the driver goes back, to try again. */
async function chooseDestination(page: Page): Promise<void> {
  const search = screen(page, 'SearchScreen');
  await label(search, 'Tapez un lieu').fill('Dantokpa', { timeout: 5000 });
  await role(search, 'listitem').first().tap({ timeout: 5000 });
}
