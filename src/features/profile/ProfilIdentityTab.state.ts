// The identity section of the profile: what the platform knows of the driver, and the form that changes it.
import { makeAutoObservable, observableRef } from 'mobx';
import { testAll } from '../../flow/entry';
import { keepTyped } from '../../flow/keep-typed';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { refuse } from '../../flow/refuse';
import { t } from '../../lib/translation';
import { User } from '../../records/account';
import { identity } from '../../services/errands/account';
import { keyOf } from '../../services/errands/errands';
import { session } from '../../services/session';
import { areGood, identityChecks } from './identity-checks';
import { ProfilIdentityStore } from './ProfilIdentityStore';
import { saveIdentity } from './save-identity';

export class _ProfilIdentityTabState {
  form: ProfilIdentityStore | undefined;
  /** The step used last, at which the form opens again. */
  #step: 1 | 2 = 1;
  #forget = () => {};
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { form: observableRef }, { autoBind: true });
  }

  get user(): User {
    return session.user ?? User.fromJson({});
  }

  openForm(): void {
    this.form = new ProfilIdentityStore(this.user, this.user, this.#step);
    this.#forget = keepTyped(this.#page, keyOf(identity, {}), this.form.fields);
  }
  leave(): void {
    this.#forget();
    this.form = undefined;
    this.#step = 1;
  }
  private closeForm(): void {
    this.#step = this.form?.currentStep ?? 1;
    this.form = undefined;
  }

  next(): void {
    if (areGood(identityChecks(this.form!, false), 'plain')) this.form!.goTo(2);
  }

  async submit(): Promise<void> {
    const form = this.form!;
    const { workPlace, home, about, emergencyName, emergencyPhone } = form;
    if (!testAll(workPlace.name, home.name, about, emergencyName, emergencyPhone.number)) return;
    const isWhole = [
      form.lastname,
      form.firstname,
      form.email,
      form.phone.number,
      form.birthday,
      form.profession,
      about,
    ].every(({ text }) => text);
    if (!workPlace.isUsable) {
      refuse(workPlace.name, t('Veuillez renseigner la ville du lieu de travail.'), 'plain');
    } else if (!isWhole) {
      void showMessage('Veuillez remplir tous les champs.', 'plain', 4);
    } else if (!home.isUsable) {
      refuse(home.name, t('Veuillez renseigner la ville.'), 'plain');
    } else await saveIdentity(this.#page, this.user.id, form, { succeeded: this.closeForm });
  }
}
