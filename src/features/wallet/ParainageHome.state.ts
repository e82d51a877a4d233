// What the driver's referral code has brought, and the members who have still to make their first ride.
import { makeAutoObservable, observableRef, reaction } from 'mobx';
import { once } from '../../data/documents/database';
import { queries } from '../../data/documents/queries';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { openConversation } from '../../flow/conversation';
import { Latest } from '../../flow/latest';
import type { Page } from '../../flow/page';
import { checkProfile } from '../../flow/profile-check';
import { after } from '../../flow/repeat';
import { copyText, shareText } from '../../flow/share';
import { couperTexteAvecTailleMax } from '../../lib/formats';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { connectivity } from '../../phone/connectivity';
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
  parrainage: Parrainage | undefined;
  hasFailed = false;
  /** What each side earns. */
  gift: { parrain: number; membre: number } | undefined;
  /** The driver's conversations can be read: one with a member can be found or begun. */
  canWrite = false;
  readonly #page: Page;
  readonly #latest = new Latest();

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { parrainage: observableRef, gift: observableRef }, { autoBind: true });
    void this.load();
    page.untilClosed(connectivity.watch(online => online && this.load()));
    reaction(
      () => page.resting,
      resting => !resting && void this.load(),
      { signal: page.signal },
    );
  }

  async load(): Promise<void> {
    if (!this.gift) void this.#loadGift();
    void this.#findChats();
    const ask = () =>
      repository.getParrainCode().catch((error: unknown) => {
        console.warn(`The referrals were not loaded. ${String(error)}`);
        return undefined;
      });
    await this.#latest.take(ask, this.take, this.#page.signal);
  }
  private take(parrainage: Parrainage | undefined): void {
    this.parrainage = parrainage;
    this.hasFailed = !parrainage;
  }

  async #loadGift(): Promise<void> {
    try {
      const { parrain, membre } = await repository.getParrainageGift();
      this.takeGift({ parrain: Number(parrain), membre: Number(membre) });
    } catch (error) {
      console.warn(`The rewards for a referral were not loaded. ${String(error)}`);
      after(this.#page, 10_000, () => void (this.gift || this.#loadGift()));
    }
  }
  private takeGift(gift: { parrain: number; membre: number }): void {
    this.gift = gift;
  }

  async #findChats(): Promise<void> {
    try {
      await once(queries.chats(session.user?.id ?? 0));
      this.setCanWrite(true);
    } catch (error) {
      console.warn(`The conversations were not found. ${String(error)}`);
      this.setCanWrite(false);
    }
  }
  private setCanWrite(canWrite: boolean): void {
    this.canWrite = canWrite;
  }

  copy(): void {
    const code = this.parrainage?.code ?? '';
    void copyText(`${t('Mon code de parrainage Kavindo')}: ${code}`, t('Code de parrainage copié !'));
  }
  share(): void {
    const { actif, code } = this.parrainage ?? {};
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
    const question = {
      message: t('Veuillez compléter les informations suivantes pour continuer :'),
      yes: t('Compléter'),
      no: t('Fermer'),
    };
    const open = async () => {
      if (await checkProfile(this.#page, question)) await openConversation(this.#page, person);
    };
    // Two taps open one conversation.
    await act(this.#page, 'write', open, { wait: false });
  }
}
