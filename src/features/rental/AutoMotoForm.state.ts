// Adds a vehicle of the driver's, or changes one.
import { makeAutoObservable } from 'mobx';
import type { VehicleForm } from '../../data/operations/account';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Once } from '../../flow/once';
import type { Page } from '../../flow/page';
import { ProfilAutoStore } from '../../flow/ProfilAutoStore';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';

export class _AutoMotoFormState {
  readonly form: ProfilAutoStore;
  /** It stays as it is until the page closes. */
  isSaved = false;
  readonly #page: Page;
  readonly #auto: AutoMoto | undefined;
  readonly #forget: () => void;
  /** The vehicles that were there before. */
  readonly #known = new Set(autoMotoProvider.listAutoMoto.map(({ id }) => id));
  /** The plate of the new vehicle as it was sent last. */
  #plate = '';
  readonly #adding = new Once(async () =>
    (await repository.getUserAllAuto()).find(
      ({ id, autoMotoImmatriculation }) => autoMotoImmatriculation === this.#plate && !this.#known.has(id),
    ),
  );

  /** Without a vehicle it adds one. */
  constructor(page: Page, auto?: AutoMoto) {
    this.#page = page;
    this.#auto = auto;
    this.form = new ProfilAutoStore(auto);
    this.#forget = keepTyped(page, auto ? `vehicle ${auto.id}` : 'other vehicle', this.form.fields);
    page.onBack = () => {
      this.giveUp();
      return false;
    };
    makeAutoObservable(this, { form: false }, { autoBind: true });
  }

  leave(): void {
    this.giveUp();
    nav.close(this.#page);
  }
  /** Found there later, a change would look as if it had been saved. */
  private giveUp(): void {
    if (this.#auto) this.#forget();
  }

  async submit(form: VehicleForm): Promise<void> {
    await act(this.#page, 'save', () => this.save(form), {
      closable: false,
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
      succeeded: this.finish,
    });
  }
  /** Also when a ride has closed the page meanwhile: what was typed would come back, and make a second vehicle. */
  private finish(): void {
    this.isSaved = true;
    this.#forget();
    const text = this.#auto
      ? t('Votre auto/moto a été modifié avec succès.')
      : t('Votre auto/moto a été ajouté avec succès.');
    showMessageThen(text, this.#auto ? 'success' : 'plain', this.leave);
  }

  private async save(form: VehicleForm): Promise<void> {
    const made = this.#auto ?? (await this.#adding.send(() => this.add(form)));
    // One that an earlier try has made may have been described in other words.
    if (made) {
      await repository.updateOtherAuto({ ...form, autoId: made.id ?? 0 });
      const autoMotoAnneeMiseEnCirculation = String(form.autoMotoAnneeMiseEnCirculation);
      autoMotoProvider.change(made, { ...form, autoMotoAnneeMiseEnCirculation });
    }
    // The phone keeps the one that takes rides.
    if (made?.isVTC) void repository.fetchAutoMoto();
  }
  private add(form: VehicleForm): Promise<void> {
    this.#plate = form.autoMotoImmatriculation;
    return repository.addOtherAuto(form);
  }
}
