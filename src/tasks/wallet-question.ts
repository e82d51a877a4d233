// Asks a driver whose wallet is too low to go on whether they want to top it up.
import { confirm } from '../flow/dialogs';
import type { Page } from '../flow/page';

export const showWalletDialog = (page: Page): Promise<boolean | undefined> =>
  confirm(page, {
    title: 'Rechargez votre portefeuille',
    message: 'Voulez-vous recharger votre portefeuille pour continuer ?',
  });
