// The page that waits for the code of a new password is there again when the phone has closed the app meanwhile.
import { remembered } from '../../data/store/remembered';
import { nav } from '../../flow/navigator';
import type { Needs } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { clock } from '../../phone/clock';

/** How long a code holds, in ms. */
export const CODE_LIFE = 300_000;

const save = (texts: Record<string, string>) =>
  void remembered
    .saveTyped('code', texts)
    .catch(error => console.warn(`The code would have no page after a new start. ${String(error)}`));

/** From now on, until the driver leaves the page: neither the code nor a password is kept. */
export function keepAwaitedCode(page: Page<'ResetPasswordStepsPage'>, sentAt: number): void {
  const { mode, telephone, indicatif } = page.needs;
  save({ mode, telephone, indicatif, sentAt: String(sentAt) });
}
export const forgetAwaitedCode = (): void => save({});

/** Over the first page, unless the driver is already elsewhere. */
export async function openAwaitedCode(first: Page): Promise<void> {
  const { mode, telephone = '', indicatif = '', sentAt } = await remembered.fetchTyped('code');
  if (!(clock.now() - Number(sentAt) < CODE_LIFE) || !nav.isOnTop(first)) return;
  const needs: Needs<'ResetPasswordStepsPage'> = {
    mode: mode === 'SMS' ? mode : 'WhatsApp',
    telephone,
    indicatif,
    sentAt: Number(sentAt),
  };
  void nav.push('ResetPasswordStepsPage', needs, 'instant');
}
