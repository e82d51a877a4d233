// The driver's insurance: what the phone keeps of it, and the form that changes it.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../../data/repository';
import { Entry } from '../../flow/entry';
import { send } from '../../flow/errand';
import { byPlace, keepTyped } from '../../flow/keep-typed';
import type { Typed } from '../../flow/keep-typed';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { profileProvider } from '../../holders/ProfileProvider';
import { CapitalizeFirstLetterFormatter } from '../../lib/capitalize';
import { fullDay, readFullDay } from '../../lib/formats';
import type { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import type { Permis } from '../../records/account';
import { insurance } from '../../services/errands/account';
import { keyOf } from '../../services/errands/errands';

const kinds = () => [t('Tiers simple'), t('Tiers étendu'), t('Tous risques')];
const dayOf = (date: Stamp | undefined) => new Entry({ start: date ? fullDay(date) : '' });

class AssuranceForm {
  readonly assureur: Entry;
  readonly typeAssurance: Entry;
  readonly assuredAt: Entry;
  readonly assuranceEndAt: Entry;
  /** One that is stored and none of the three stands among them. */
  readonly kinds: readonly string[];

  constructor(permis: Permis | undefined) {
    const kind = translation.find(permis?.typeAssurance || 'Tiers simple');
    this.kinds = [...new Set([...kinds(), kind])];
    this.assureur = new Entry({
      start: permis?.assureur ?? '',
      format: CapitalizeFirstLetterFormatter.formatEditUpdate,
    });
    this.typeAssurance = new Entry({ start: kind });
    this.assuredAt = dayOf(permis?.assuredAt);
    this.assuranceEndAt = dayOf(permis?.assuranceEndAt);
  }

  get fields(): Record<string, Typed> {
    const { assureur, assuredAt, assuranceEndAt } = this;
    return { assureur, typeAssurance: byPlace(this.typeAssurance, () => this.kinds), assuredAt, assuranceEndAt };
  }
}

export class ProfilAssuranceStore {
  form: AssuranceForm | undefined;
  #forget = () => {};
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { form: observableRef }, { autoBind: true });
  }

  get permis(): Permis | undefined {
    return profileProvider.permis;
  }
  get isWhole(): boolean {
    const { permis } = this;
    return Boolean(permis?.assureur && permis.typeAssurance && permis.assuredAt && permis.assuranceEndAt);
  }

  openForm(): void {
    this.form = new AssuranceForm(this.permis);
    this.#forget = keepTyped(this.#page, keyOf(insurance, {}), this.form.fields);
  }
  closeForm(): void {
    this.#forget();
    this.form = undefined;
  }

  async save(): Promise<void> {
    const { assureur, typeAssurance, assuredAt, assuranceEndAt } = this.form!;
    if (!assureur.text) return refuse(assureur, t('Veuillez indiquer un assureur'));
    if (!typeAssurance.text) return refuse(typeAssurance, t("Veuillez indiquer un type d'assurance"));
    const [start, end] = [readFullDay(assuredAt.text), readFullDay(assuranceEndAt.text)];
    if (!start) return refuse(assuredAt, t("Veuillez indiquer une date d'obtention"));
    if (!end) return refuse(assuranceEndAt, t("Veuillez indiquer une date d'expiration"));
    const body = {
      assureur: assureur.text,
      typeAssurance: typeAssurance.text,
      assuranceEndAt: end.toIso(),
      assuredAt: start.toIso(),
    };
    await send(this.#page, insurance, body, {
      closable: false,
      taken: permis =>
        Promise.all([permis && repository.saveUserPermis(permis), repository.changeUser({ permisVerified: false })]),
      succeeded: this.closeForm,
    });
  }
}
