// Offers a vehicle for rent: how it is insured and driven, then what a day costs.
import { makeAutoObservable } from 'mobx';
import type { client } from '../../data/repository';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { Entry, testAll } from '../../flow/entry';
import { byPlace, keepTyped } from '../../flow/keep-typed';
import { messages, showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Once } from '../../flow/once';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { after } from '../../flow/repeat';
import { tellingTranslated } from '../../flow/translated-failure';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { userProvider } from '../../holders/UserProvider';
import { CapitalizeFirstLetterFormatter } from '../../lib/capitalize';
import { t } from '../../lib/translation';

type Offer = Parameters<typeof client.putCarInLocationOther>[0];

const price = () =>
  new Entry({
    format: text => text.replace(/\D/g, ''),
    check(text) {
      const amount = Number(text);
      if (!text || !Number.isSafeInteger(amount)) return t('Veuillez indiquer une valeur.');
      return amount > 0 ? undefined : t('Le prix doit être supérieur à 0.');
    },
  });

/** What the driver reads once the platform has the offer. */
export const sentText = () => t('Votre demande est transmise avec succès.');
export const drivers = () => [t('Avec chauffeur'), t('Sans chauffeur')] as const;
export const gearboxes = () => [t('AUTOMATIQUE'), t('MANUELLE')] as const;

export class _SetCarInLocationOtherFormState {
  currentStep: 1 | 2 = 1;
  /** The platform has the offer; it stays as it is until the page closes. */
  isSent = false;
  readonly compagnieAssurance = new Entry({ format: CapitalizeFirstLetterFormatter.formatEditUpdate });
  readonly chauffeur = new Entry({ start: drivers()[1] });
  readonly boite = new Entry({ start: gearboxes()[0] });
  readonly prix = price();
  readonly prixHorsVille = price();
  readonly #page: Page<'SetCarInLocationOtherForm'>;
  readonly #forget: () => void;
  /** The offer that was sent last: one that was changed since is another one. */
  #last = '';
  #sending = this.newOffer();

  constructor(page: Page<'SetCarInLocationOtherForm'>) {
    this.#page = page;
    const entries = { compagnieAssurance: false, chauffeur: false, boite: false, prix: false, prixHorsVille: false };
    makeAutoObservable(this, entries, { autoBind: true });
    const { compagnieAssurance, prix, prixHorsVille } = this;
    const chauffeur = byPlace(this.chauffeur, drivers);
    const boite = byPlace(this.boite, gearboxes);
    const fields = { compagnieAssurance, chauffeur, boite, prix, prixHorsVille };
    this.#forget = keepTyped(page, `offer ${page.needs.auto.id}`, fields);
  }

  go(): void {
    if (this.currentStep === 2) void this.submit();
    else if (this.compagnieAssurance.text) this.next();
    else refuse(this.compagnieAssurance, t('Veuillez remplir tous les champs obligatoires.'));
  }
  private next(): void {
    // What was wrong before.
    messages.takeBack();
    this.currentStep = 2;
  }
  back(): void {
    if (this.currentStep === 2) this.currentStep = 1;
    else nav.close(this.#page);
  }

  /** Where the driver lives, as their profile tells it. */
  get city(): string {
    return userProvider.user?.adresse ?? '';
  }
  private get offer(): Offer {
    return {
      boite: this.boite.text === gearboxes()[0] ? 'AUTO' : 'MANUELLE',
      prixPublieJournalier: Number(this.prix.text),
      prixPublieJournalierHorsVille: Number(this.prixHorsVille.text),
      compagnieAssurance: this.compagnieAssurance.text,
      chauffeur: this.chauffeur.text === drivers()[0],
      numeroAssurance: '',
      autoMoto: this.#page.needs.auto.id ?? 0,
    };
  }
  private async submit(): Promise<void> {
    if (!testAll(this.prix, this.prixHorsVille)) return;
    await act(this.#page, 'offer', () => this.send(this.offer), {
      closable: false,
      failed: tellingTranslated({ explained: [409] }),
      succeeded: this.finish,
    });
  }
  private finish(): void {
    this.isSent = true;
    if (this.#page.open) after(this.#page, 3000, () => nav.close(this.#page, true));
    else void showMessage(sentText(), 'success');
  }

  private async send(offer: Offer): Promise<void> {
    const text = JSON.stringify(offer);
    if (text !== this.#last) this.#sending = this.newOffer();
    this.#last = text;
    await this.#sending.send(() => repository.putCarInLocationOther(offer));
    this.#forget();
    const location = {
      isVisible: false,
      prixJournalier: offer.prixPublieJournalier,
      prixJournalierHorsVille: offer.prixPublieJournalierHorsVille,
      lieu: this.city,
    };
    autoMotoProvider.change(this.#page.needs.auto, { location });
  }
  private newOffer(): Once<true> {
    return new Once(async () => {
      const autos = await repository.getUserAllAuto();
      return autos.some(({ id, location }) => id === this.#page.needs.auto.id && location) || undefined;
    });
  }
}
