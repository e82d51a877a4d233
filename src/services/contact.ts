// The ways to reach somebody outside the app; each fails when the phone should not open the address.
import { settings } from '../lib/settings';
import { links } from '../phone/links';

/** Calls a number that begins with its dialling code, or with the 0 of a national one. */
export function callNumber(number: string): void {
  const digits = number.replace(/\D/g, '');
  links.open(`tel:${digits.startsWith('0') ? '' : '+'}${digits}`);
}
export const openWhatsApp = (): void => links.open(settings.supportWhatsApp);
export const openTelegram = (): void => links.open(settings.supportTelegram);
