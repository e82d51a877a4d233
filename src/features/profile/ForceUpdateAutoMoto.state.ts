// A new driver describes the vehicle they work with: only a saved form leads on.
import { makeAutoObservable } from 'mobx';
import { HttpFailure } from '../../data/http';
import type { VehicleForm } from '../../data/operations/account';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { atWork, saying } from '../../flow/errors';
import { keepTyped } from '../../flow/keep-typed';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { ProfilAutoStore } from '../../flow/ProfilAutoStore';

/** Whether the platform knows anything of the vehicle: a single word means that there is one. */
const isThere = (auto: AutoMoto | undefined): boolean =>
  auto !== undefined &&
  [
    auto.autoMotoName,
    auto.autoMotoImmatriculation,
    auto.autoMotoModel,
    auto.autoMotoCouleur,
    auto.autoMotoMotorisation,
    auto.autoMotoAnneeMiseEnCirculation,
    auto.aClimatisation,
    auto.nombreSieges,
  ].some(value => value !== undefined);

export class _ForceUpdateAutoMotoState {
  readonly form: ProfilAutoStore;
  /** It stays as it is until the page closes. */
  isSaved = false;
  #isThere: boolean;
  /** A reply was lost, or could not be read: the vehicle may have been made all the same. */
  #isUnsure = false;
  readonly #page: Page<'ForceUpdateAutoMoto'>;
  readonly #forget: () => void;

  constructor(page: Page<'ForceUpdateAutoMoto'>) {
    this.#page = page;
    const { auto } = page.needs;
    this.form = new ProfilAutoStore(auto);
    this.#isThere = isThere(auto);
    page.onBack = () => true;
    this.#forget = keepTyped(page, 'vehicle', this.form.fields);
    makeAutoObservable(this, { form: false }, { autoBind: true });
  }

  async submit(form: VehicleForm): Promise<void> {
    await act(this.#page, 'save', () => this.save(form), {
      closable: false,
      failed: atWork(saying(t('Une erreur est survenue. Veuillez réessayer.'), 400, 404, 409, 422)),
      succeeded: this.finish,
    });
  }
  private finish(): void {
    this.isSaved = true;
    showMessageThen(t('Vos changements ont été enregistrés avec succès.'), 'success', () => nav.close(this.#page));
  }

  private async save(form: VehicleForm): Promise<void> {
    if (this.#isUnsure) this.#isThere = isThere(await repository.getUserAuto());
    this.#isUnsure = false;
    const isChanged = this.#isThere;
    const auto = await this.send(form);
    // Whatever fails from here on, the next try must not make a second vehicle.
    this.#isThere = true;
    this.#forget();
    await repository.saveUserAuto(auto);
    // A changed vehicle has to be verified anew.
    if (isChanged) await repository.changeUser({ autoMotoVerified: false });
    await userProvider.checkAccountValidate();
    userProvider.complete({ vehicule: true });
  }
  private async send(form: VehicleForm): Promise<AutoMoto> {
    if (this.#isThere) return repository.updateAutoMoto(form);
    try {
      return await repository.addAutoMotoVtc(form);
    } catch (error) {
      this.#isUnsure = !(error instanceof HttpFailure) || error.isLost;
      throw error;
    }
  }
}
