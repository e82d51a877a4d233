// Offers a vehicle for rent: how it is insured and driven, then what a day costs.
import { makeAutoObservable } from 'mobx';
import { Entry, testAll } from '../../flow/entry';
import { isResting, send } from '../../flow/errand';
import { orSignInAgain } from '../../flow/errors';
import { byPlace, keepTyped } from '../../flow/keep-typed';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { after } from '../../flow/repeat';
import { tellingTranslated } from '../../flow/translated-failure';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { CapitalizeFirstLetterFormatter } from '../../lib/capitalize';
import { amountText, francsIn } from '../../lib/formats';
import { t } from '../../lib/translation';
import { keyOf } from '../../services/errands/errands';
import { offer } from '../../services/errands/rental';
import { session } from '../../services/session';

const price = () =>
  new Entry({
    format: amountText,
    check(text) {
      const francs = francsIn(text);
      const amount = Number(francs);
      if (!francs || !Number.isSafeInteger(amount)) return t('Veuillez indiquer une valeur.');
      return amount > 0 ? undefined : t('Le prix doit être supérieur à 0.');
    },
  });

export const drivers = () => [t('Avec chauffeur'), t('Sans chauffeur')] as const;
export const gearboxes = () => [t('AUTOMATIQUE'), t('MANUELLE')] as const;

export class _SetCarInLocationOtherFormState {
  currentStep: 1 | 2 = 1;
  readonly compagnieAssurance = new Entry({ format: CapitalizeFirstLetterFormatter.formatEditUpdate });
  readonly chauffeur = new Entry({ start: drivers()[1] });
  readonly boite = new Entry({ start: gearboxes()[0] });
  readonly prix = price();
  readonly prixHorsVille = price();
  readonly #page: Page<'SetCarInLocationOtherForm'>;

  constructor(page: Page<'SetCarInLocationOtherForm'>) {
    this.#page = page;
    const entries = { compagnieAssurance: false, chauffeur: false, boite: false, prix: false, prixHorsVille: false };
    makeAutoObservable(this, entries, { autoBind: true });
    const { compagnieAssurance, prix, prixHorsVille } = this;
    const chauffeur = byPlace(this.chauffeur, drivers);
    const boite = byPlace(this.boite, gearboxes);
    const fields = { compagnieAssurance, chauffeur, boite, prix, prixHorsVille };
    const forget = keepTyped(page, keyOf(offer, { autoMoto: this.autoMoto }), fields);
    page.onBack = () => {
      forget();
      return false;
    };
  }

  private get autoMoto(): number {
    return this.#page.needs.auto.id ?? 0;
  }
  get isSent(): boolean {
    return isResting(offer, { autoMoto: this.autoMoto });
  }

  go(): void {
    if (this.currentStep === 2) void this.submit();
    else if (this.compagnieAssurance.text) this.next();
    else refuse(this.compagnieAssurance, t('Veuillez remplir tous les champs obligatoires.'));
  }
  private next(): void {
    messages.clearError();
    this.currentStep = 2;
  }
  back(): void {
    if (this.currentStep === 2) this.currentStep = 1;
    else nav.back();
  }

  /** Where the driver lives, as their profile tells it. */
  get city(): string {
    return session.user?.adresse ?? '';
  }
  private async submit(): Promise<void> {
    if (!testAll(this.prix, this.prixHorsVille)) return;
    const given = {
      boite: this.boite.text === gearboxes()[0] ? ('AUTO' as const) : ('MANUELLE' as const),
      prixPublieJournalier: Number(francsIn(this.prix.text)),
      prixPublieJournalierHorsVille: Number(francsIn(this.prixHorsVille.text)),
      compagnieAssurance: this.compagnieAssurance.text,
      chauffeur: this.chauffeur.text === drivers()[0],
      numeroAssurance: '',
      autoMoto: this.autoMoto,
    };
    await send(this.#page, offer, given, {
      closable: false,
      failed: orSignInAgain(tellingTranslated({ explained: [409] })),
      taken: (_, { prixPublieJournalier: prixJournalier, prixPublieJournalierHorsVille: prixJournalierHorsVille }) => {
        const location = { isVisible: false, prixJournalier, prixJournalierHorsVille, lieu: this.city };
        autoMotoProvider.change(this.#page.needs.auto, { location });
      },
      succeeded: () => {
        after(this.#page, 3000, () => nav.close(this.#page, true));
        return this.#page.result;
      },
    });
  }
}
