// Asks a driver whose wallet is too low to go on whether they want to top it up.
import { t } from '../lib/translation';
import { ask } from './dialogs';
import type { Page } from './page';

export const showWalletDialog = (page: Page): Promise<boolean | undefined> =>
  ask(page, {
    title: 'Rechargez votre portefeuille',
    message: 'Voulez-vous recharger votre portefeuille pour continuer ?',
    choices: [
      { label: t('Non'), value: false, look: 'refuse' },
      { label: t('Oui'), value: true },
    ],
  });
