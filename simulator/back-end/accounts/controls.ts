// The platform's reviewer: who can sign in, the account's papers and rights, and the end of a session.
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import { DEMO_ACCOUNTS, PASSWORD } from './demo';
import type { Account, PhotoKind, PhotoState } from './world';

type Flag = 'eligible' | 'eligibleFrom' | 'subscribed' | 'online' | 'kidway' | 'radius' | 'rating';

/** The notice by which the driver hears of a review; the certificate has none. */
const NOTICES: Partial<Record<PhotoKind, readonly [kind: string, what: string]>> = {
  profil: ['image_profil', 'photo de profil'],
  cni: ['cni', 'pièce d’identité'],
  permis: ['permis', 'photo du permis'],
  automoto: ['auto', 'photo du véhicule'],
};

export function accountControls({ sessions, vehicles, files, messages }: World, whom: Whom) {
  return {
    /** Who can sign in, and with which password. */
    demo: () => ({ accounts: DEMO_ACCOUNTS, password: PASSWORD }),
    set({ driver, ...flags }: ForDriver & Partial<Pick<Account, Flag>>) {
      Object.assign(whom.driver(driver), flags);
    },
    /** The driver hears of it by a notification. */
    reviewPhoto({ driver, photo, state }: ForDriver & { photo: PhotoKind; state: PhotoState }) {
      const owner = whom.driver(driver);
      vehicles.reviewPhoto(owner.id, photo, state);
      const [kind, what] = NOTICES[photo] ?? [];
      if (!kind || (state !== 'valide' && state !== 'rejetee')) return;
      const isAccepted = state === 'valide';
      messages.notify(owner.id, {
        kind: `${kind}_${isAccepted ? 'validated' : 'rejected'}`,
        text: isAccepted
          ? `Votre ${what} a été validée.`
          : `Votre ${what} a été rejetée. Veuillez en envoyer une autre.`,
        data: { username: whom.nameOf(owner) },
      });
    },
    /** The photo that the platform holds, in base64. */
    photo: ({ driver, photo }: ForDriver & { photo: PhotoKind }) =>
      Buffer.from(files.open(whom.driver(driver).photos[photo].code).bytes).toString('base64'),
    /** Every session of the driver ends: the back end answers with this status from now on. */
    revokeTokens: ({ driver, status }: ForDriver & { status?: 401 | 403 | 498 } = {}) =>
      sessions.end(whom.driver(driver).id, status),
  };
}
