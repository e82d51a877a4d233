// What the driver asks of the platform on the home screen itself.
import { repository } from '../../data/repository';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { findPosition } from '../position/exact';
import { kind } from './kind';

/** The driver begins to take rides, or takes no more; `UserProvider` hears when it is done. */
export const onlineSwitch = kind({
  name: 'home.onlineSwitch',
  mayRepeat: true,
  call: (given: { online: boolean }) => repository.changeOnlineStatus(given),
  find: async ({ online }) => (await repository.checkIfOnline()).online === online,
  thing: ({ online }) => (online ? t('Passage en ligne') : t('Passage hors ligne')),
});

/** A radar or a jam, where the driver is; each report is one of its own. */
export const radar = kind({
  name: 'home.radar',
  to: ({ at }) => at,
  async prepare() {
    const { latitude, longitude } = await findPosition();
    return { latitude, longitude };
  },
  call: (_: { at: number }, place: Place) => repository.reportRadar({ ...place, type: 'mobile' }),
  thing: () => t('Votre alerte du trafic'),
  mayRepeat: true,
});

export const referral = kind({
  name: 'home.referral',
  to: ({ code }) => code,
  call: (given: { code: string }) => repository.checkParrainCode(given),
  thing: () => t('Votre code de parrainage'),
  mayRepeat: true,
});

/** The driver would like to drive children. */
export const schoolRequest = kind({
  name: 'home.schoolRequest',
  call: () => repository.kidwayDemandeActivation(),
  find: async () => (await repository.checkIfOnline()).kidway !== 'NONE',
  thing: () => t('Activation du transport scolaire'),
});
