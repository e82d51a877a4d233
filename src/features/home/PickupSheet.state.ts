// Starts a street pickup: checks what was entered, asks once more, and creates the ride where the driver stands.
import { makeAutoObservable, when } from 'mobx';
import { HttpFailure } from '../../data/http';
import { act } from '../../flow/act';
import { confirm } from '../../flow/dialogs';
import { send } from '../../flow/errand';
import { signInAgain } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import type { Tone } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { profileProvider } from '../../holders/ProfileProvider';
import { userPickupProvider } from '../../holders/UserPickupProvider';
import { metresBetween } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { isLocationOff } from '../../phone/permissions';
import { PositionFailure } from '../../phone/position';
import { Lieu } from '../../records/trip';
import type { DemandeCourse } from '../../records/ride';
import { currentRide } from '../../services/current-ride';
import { isSame } from '../../services/errands/errands';
import { pickup } from '../../services/errands/rides';
import { findPosition } from '../../services/position/exact';

/** A ride to a place nearer than this is none. */
const SHORTEST = 50;

/** A reason on the phone's side why the ride does not start, in words for the driver. */
class Refusal extends Error {
  readonly tone: Tone;
  constructor(text: string, tone: Tone = 'error') {
    super(text);
    this.tone = tone;
  }
}

type Form = Parameters<typeof pickup.call>[0];
/** Where the driver stands may differ from one try to the next. */
const askedIn = (form: Form): Form => ({ ...form, lieuDepart: {} });

async function whereTheDriverStands(): Promise<Place> {
  if (await isLocationOff()) throw new Refusal(t('Veuillez activer les services de localisation.'), 'plain');
  try {
    return await findPosition();
  } catch (error) {
    const isDenied = error instanceof PositionFailure && error.reason === 'denied';
    throw new Refusal(
      isDenied
        ? t("Autorisez l'accès à votre position pour commencer une course.")
        : t("Votre position n'a pas été trouvée. Veuillez réessayer."),
    );
  }
}

export class _PickupSheetState {
  readonly #page: Page;
  readonly #closeSheet: () => void;
  #isOpen = true;

  constructor(page: Page, closeSheet: () => void) {
    this.#page = page;
    this.#closeSheet = closeSheet;
    makeAutoObservable(this, {}, { autoBind: true });
    userPickupProvider.initData(page);
    // On a new phone the vehicle may still be on its way; what the driver has entered by then stays.
    const offer = () => userPickupProvider.initPickupList(profileProvider.autoMoto?.type ?? '');
    when(() => profileProvider.autoMoto !== undefined, offer, { signal: page.signal });
  }

  close(): void {
    this.#isOpen = false;
    this.#closeSheet();
  }

  async chooseDestination(): Promise<void> {
    const place = await nav.push('SearchScreen');
    if (!place) return;
    userPickupProvider.setDestination(place);
    userPickupProvider.setDestinationController(place.nom ?? '');
  }

  private get missing(): string | undefined {
    const { phoneController, typePickup, destination } = userPickupProvider;
    if (!phoneController.number.text) return t('Veuillez renseigner le contact');
    if (!typePickup) return t('Veuillez choisir le type de véhicule');
    return destination ? undefined : t("Veuillez définir votre point d'arrivée");
  }

  async confirm(): Promise<void> {
    if (this.missing) return void showMessage(this.missing, 'error');
    const isSure = await confirm(this.#page, {
      title: t('Confirmation de course'),
      message: t('Voulez-vous vraiment commencer cette course Vokalo ?'),
      yes: t('Confirmer'),
      no: t('Annuler'),
    });
    if (isSure) await this.sendCurrentPosition();
  }

  private async sendCurrentPosition(): Promise<void> {
    const found = await act(this.#page, 'position', whereTheDriverStands, {
      givesUp: true,
      failed: this.refused,
    });
    if (!found || !this.#isOpen) return;
    const { latitude, longitude } = found.answer;
    const { destination, phoneController, typePickup, codeParrainController } = userPickupProvider;
    const { latitude: north = 0, longitude: east = 0 } = destination ?? {};
    if (metresBetween(found.answer, { latitude: north, longitude: east }) < SHORTEST)
      return void showMessage(t('Vous ne pouvez pas lancer une course de moins de 50m'), 'error');
    const form = {
      lieuDepart: Lieu.toJson({ latitude, longitude }),
      lieuArrive: Lieu.toJson(destination!),
      indicatifTel: phoneController.indicatif,
      tel: phoneController.number.text,
      type: typePickup,
      codeParrain: codeParrainController.text,
    };
    await send(this.#page, pickup, form, {
      failed: this.refused,
      succeeded: (ride, begun) => {
        if (!ride) return;
        this.open(ride, Lieu.fromJson(begun.lieuDepart));
        if (isSame(askedIn(begun), askedIn(form))) return;
        // That of an earlier form, of which nobody knew whether it had begun.
        const thing = `${pickup.thing(begun)} ${begun.tel}`;
        void showMessage(t("{thing} : c'est fait, mais sans vos derniers changements.", { thing }), 'warning', 6);
      },
    });
  }
  private open(course: DemandeCourse, { latitude = 0, longitude = 0 }: Lieu): void {
    this.close();
    const depart = { nom: course.lieuDepart, latitude, longitude };
    void nav.push('ClickCollect', { course, depart });
  }

  /** The sheet stays as it is, whatever the reason. */
  private async refused(error: unknown): Promise<void> {
    if (error instanceof Refusal) {
      await showMessage(error.message, error.tone);
      return;
    }
    console.warn(`The pickup did not start. ${String(error)}`);
    // It may have begun all the same, or another one may be under way.
    void currentRide.ask();
    const { status, said } = error instanceof HttpFailure ? error : {};
    if (status === 402) {
      await showMessage(t('Solde insuffisant ! Veuillez recharger votre portefeuille SVP !'), 'error', 5);
      if (this.#isOpen && nav.isOnTop(this.#page)) void nav.push('Wallet', {}, 'instant');
    } else if ((status === 400 || status === 409) && said) await showMessage(said, 'error', 5);
    else {
      void showMessage(t('Une erreur est survenue. Veuillez réessayer.'), 'error');
      signInAgain(error);
    }
  }
}
