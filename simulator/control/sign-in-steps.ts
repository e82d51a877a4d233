// How every path for newcomers begins: from a new phone to the home page.
import { t } from '../../src/lib/translation';
import { simulatedPermissions } from '../../src/phone/simulated-permissions';
import { DEMO_ACCOUNTS, PASSWORD } from '../back-end/accounts/demo';
import { say } from './language';
import type { Step } from './part';

export const signInSteps: Step[] = [
  {
    name: say('Autorisez l’application', 'Give the app its permissions'),
    taps: [t('Accepter')],
    hint: say('Puis chaque interrupteur gris.', 'Then each grey switch.'),
    done: () => Object.values(simulatedPermissions.read()).every(allowed => allowed === 'granted'),
  },
  {
    name: say('Connectez-vous', 'Sign in'),
    taps: [t('Connexion')],
    hint: say(
      `Numéro ${DEMO_ACCOUNTS[0].phone}, mot de passe ${PASSWORD}`,
      `Number ${DEMO_ACCOUNTS[0].phone}, password ${PASSWORD}`,
    ),
    done: ({ state }) => state.signedIn,
  },
];
