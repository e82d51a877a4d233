// What the driver's referral code has brought, and the members who have still to make their first ride.
import { makeAutoObservable } from 'mobx';
import { once } from '../../data/documents/database';
import { queries } from '../../data/documents/queries';
import { repository } from '../../data/repository';
import { contact } from '../../tasks/conversation';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { onReturn } from '../../flow/repeat';
import { copyText, shareText } from '../../tasks/share';
import { couperTexteAvecTailleMax } from '../../lib/formats';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import type { Parrainage } from '../../records/money';
import { session } from '../../services/session';

/** "Ayaba D." */
export function memberName({ firstname, lastname }: Pick<User, 'firstname' | 'lastname'>): string {
  if (!firstname) return t('Membre');
  const name = couperTexteAvecTailleMax(firstname, 12);
  return lastname ? `${name} ${couperTexteAvecTailleMax(lastname, 1)}.` : name;
}

export class _ParainageHomeState {
  readonly parrainage: Reading<Parrainage>;
  readonly gift: Reading<{ parrain: number; membre: number }>;
  /** Only where the driver's conversations can be read is there a way to one with a member. */
  readonly chats: Reading<unknown>;
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    this.parrainage = new Reading(page, repository.getParrainCode);
    this.gift = new Reading(page, repository.getParrainageGift, 10_000);
    this.chats = new Reading(page, () => once(queries.chats(session.user?.id ?? 0)));
    makeAutoObservable(this, { parrainage: false, gift: false, chats: false }, { autoBind: true });
    onReturn(page, () => Promise.all([this.parrainage.renew(), this.chats.renew()]));
  }

  copy(): void {
    const code = this.parrainage.answer?.code ?? '';
    void copyText(`${t('Mon code de parrainage Kavindo')}: ${code}`, t('Code de parrainage copié !'));
  }
  share(): void {
    const { actif, code } = this.parrainage.answer ?? {};
    const parts = [
      t('Salut !'),
      `${t("🚖 Connais-tu Kavindo ? C'est l'app parfaite pour réaliser des courses en taxi et gagner gros chaque mois ! 💰")} `,
      actif && `${t('*Utilise mon code*')} : ${code} `,
      `${t('Installe Kavindo')} : ${settings.storePage}`,
      t('Rejoins-nous pour une mobilité plus intelligente avec Kavindo ! 🚀🌍'),
    ];
    void shareText(parts.filter(Boolean).join('\n\n'));
  }

  /** "Relancer": writes to a member, if the driver's own profile is complete. */
  async write(person: number | undefined): Promise<void> {
    if (person === undefined) return;
    await contact(this.#page, person, {
      message: t('Veuillez compléter les informations suivantes pour continuer :'),
      yes: t('Compléter'),
      no: t('Fermer'),
    });
  }
}
