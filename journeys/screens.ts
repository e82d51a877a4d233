// The screens, each as the development page opens it.
import type { Page } from '@playwright/test';
import { signIn } from './driver';
import { button, role } from './find';

/** Their names, in the order of the table of screens; the demo driver is signed in from here on. */
export async function screenNames(page: Page): Promise<string[]> {
  await signIn(page);
  await button(page, 'Déconnexion').waitFor();
  return role(role(page, 'list', 'Écrans'), 'listitem').allTextContents();
}

/** Opens a screen, or a shared component, and waits until it has arrived and its texts stand still. */
export async function openScreen(page: Page, name: string): Promise<void> {
  await page.goto('/development');
  await button(page, name).tap();
  // The rules against fraud stand before the first chat.
  if (name === 'InboxItem') {
    const rules = page.locator('[data-screen=AlertFraud]');
    await role(rules, 'button').tap();
    await rules.waitFor({ state: 'detached' });
  }
  // An offer without a ride gives way to the home screen at once: for a moment both are there.
  const screen = page.locator('[data-screen]:not([data-screen=DevelopmentPage])').last();
  await screen.locator(':scope > :first-child > :not(:empty)').first().waitFor();
  await screen.evaluate(async (screen: HTMLElement) => {
    let before;
    while (before !== screen.innerText) {
      before = screen.innerText;
      await new Promise(resolve => setTimeout(resolve, 300));
    }
  });
}
