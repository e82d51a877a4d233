// Adds a vehicle of the driver's, or changes one.
import type { VehicleForm } from '../../data/operations/account';
import { repository } from '../../data/repository';
import { isResting, send } from '../../flow/errand';
import { orSignInAgain, sayingPlainly } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { showMessageThen } from '../../flow/messages';
import type { Tone } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { ProfilAutoStore } from '../../tasks/ProfilAutoStore';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { keyOf } from '../../services/errands/errands';
import { haveSamePlate, newVehicle, vehicleChange } from '../../services/errands/rental';

export class _AutoMotoFormState {
  readonly form: ProfilAutoStore;
  readonly #page: Page;
  /** None while the platform is not known to have it. */
  #auto: AutoMoto | undefined;
  /** What this page has sent of a new one. */
  readonly #sent: VehicleForm[] = [];
  readonly #forget: () => void;

  /** Without a vehicle it adds one. */
  constructor(page: Page, auto?: AutoMoto) {
    this.#page = page;
    this.#auto = auto;
    this.form = new ProfilAutoStore(auto);
    const errand = auto ? keyOf(vehicleChange, { autoId: auto.id ?? 0 }) : keyOf(newVehicle, {});
    this.#forget = keepTyped(page, errand, this.form.fields);
    page.onBack = () => {
      this.#forget();
      return false;
    };
  }

  get isSaved(): boolean {
    return isResting(newVehicle, {}) || isResting(vehicleChange, { autoId: this.#auto?.id ?? 0 });
  }

  submit = async (form: VehicleForm): Promise<void> => {
    const auto = this.#auto;
    const failed = orSignInAgain(sayingPlainly(t('Une erreur est survenue. Veuillez réessayer.')));
    if (!auto) {
      this.#sent.push(form);
      return send(this.#page, newVehicle, form, {
        closable: false,
        failed,
        // The next sending changes it, unless it is another one, of which nobody knew whether it had been added before.
        taken: (made, added) => {
          if (made && (this.#sent.includes(added) || haveSamePlate(added, form))) this.#auto = made;
        },
        succeeded: () => this.finish(t('Votre auto/moto a été ajouté avec succès.'), 'plain'),
      });
    }
    const change = { ...form, autoId: auto.id ?? 0 };
    await send(this.#page, vehicleChange, change, {
      closable: false,
      failed,
      taken: () => {
        const autoMotoAnneeMiseEnCirculation = String(form.autoMotoAnneeMiseEnCirculation);
        autoMotoProvider.change(auto, { ...form, autoMotoAnneeMiseEnCirculation });
        if (auto.isVTC) void repository.fetchAutoMoto();
      },
      succeeded: () => this.finish(t('Votre auto/moto a été modifié avec succès.'), 'success'),
    });
  };
  private finish(text: string, tone: Tone): Promise<unknown> {
    this.#forget();
    showMessageThen(text, tone, () => nav.close(this.#page));
    return this.#page.result;
  }
}
