// The wheels with which a driver turns to a date.
import { expect } from '@playwright/test';
import type { Page } from '@playwright/test';
import { button, role } from './find';

/** Turns the wheels of an open date sheet. */
export async function turnTo(page: Page, day: string, month: string, year: string) {
  for (const [wheel, item] of [
    ['Année', year],
    ['Mois', month],
    ['Jour', day],
  ] as const) {
    const option = role(role(page, 'listbox', wheel), 'option', item);
    await option.evaluate(item => item.scrollIntoView({ block: 'center' }));
    await expect(option).toHaveAttribute('aria-selected', 'true');
  }
  await button(page, 'Confirmer').tap();
}
