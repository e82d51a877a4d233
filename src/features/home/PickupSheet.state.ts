// Starts a street pickup: checks what was entered, asks once more, and creates the ride where the driver stands.
import { makeAutoObservable, when } from 'mobx';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { confirm } from '../../flow/dialogs';
import { signInAgain } from '../../flow/errors';
import { goHome } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import type { Tone } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Needs } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { profileProvider } from '../../holders/ProfileProvider';
import { userPickupProvider } from '../../holders/UserPickupProvider';
import { metresBetween } from '../../lib/distance';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { permissions } from '../../phone/permissions';
import { PositionFailure } from '../../phone/position';
import { Lieu } from '../../records/trip';
import { findPosition } from '../../services/exact-position';
import { session } from '../../services/session';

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

async function whereTheDriverStands(): Promise<Place> {
  if ((await permissions.query('positionService')) === 'denied')
    throw new Refusal(t('Veuillez activer les services de localisation.'), 'plain');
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

type Form = Parameters<typeof repository.createPickup>[0];

/** The platform has not begun the ride, and says why. */
const isRefused = (error: unknown) => error instanceof HttpFailure && [400, 402].includes(error.status ?? 0);

/** The ride with this client that is the driver's current one. */
async function findPickup({ tel }: Form) {
  const ride = await repository.getCurrentCourse({ conducteur: session.user?.id ?? 0 });
  return ride?.id === undefined || ride.passager || ride.tel !== tel ? undefined : ride;
}
/**
 * On a bad connection the ride may have begun although no answer came, or have been asked for twice. While that is not
 * known, no second one is begun.
 */
async function createPickup(form: Form, mayRun: boolean) {
  const begun = mayRun ? await findPickup(form) : undefined;
  if (begun) return begun;
  try {
    return await repository.createPickup(form);
  } catch (error) {
    const ride = isRefused(error) ? undefined : await findPickup(form).catch(() => undefined);
    if (!ride) throw error;
    return ride;
  }
}

export class _PickupSheetState {
  readonly #page: Page;
  readonly #closeSheet: () => void;
  #isOpen = true;
  /** A ride may be under way of which the home screen beneath does not know. */
  #mayRun = false;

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
    // A new one asks the platform.
    if (this.#mayRun) goHome('instant');
  }

  async chooseDestination(): Promise<void> {
    const place = await nav.push('SearchScreen');
    if (!place) return;
    userPickupProvider.setDestination(place);
    userPickupProvider.setDestinationController(place.nom ?? '');
  }

  /** Why the driver can start none: the platform offers street pickups to some classes of vehicles only. */
  get exclusion(): string | undefined {
    if (!profileProvider.autoMoto || userPickupProvider.pickupList.some(Boolean)) return undefined;
    return t('Votre type de véhicule ne permet pas encore les courses Vokalo. Contactez le support.');
  }
  /** What still has to be entered. */
  private get missing(): string | undefined {
    const { phoneController, typePickup, destination } = userPickupProvider;
    if (this.exclusion) return this.exclusion;
    if (!phoneController.number.text) return t('Veuillez renseigner le contact');
    if (!typePickup) return t('Veuillez choisir le type de véhicule');
    return destination ? undefined : t("Veuillez définir votre point d'arrivée");
  }

  async confirm(): Promise<void> {
    if (this.missing) {
      void showMessage(this.missing, 'error');
      const { number } = userPickupProvider.phoneController;
      if (!number.text) number.show();
      return;
    }
    const isSure = await confirm(this.#page, {
      title: t('Confirmation de course'),
      message: t('Voulez-vous vraiment commencer cette course Vokalo ?'),
      yes: t('Confirmer'),
      no: t('Annuler'),
    });
    if (isSure) await this.sendCurrentPosition();
  }

  private async sendCurrentPosition(): Promise<void> {
    await act(this.#page, 'start a pickup', this.start, { failed: this.refused, succeeded: this.started });
  }
  private started(ride: Needs<'ClickCollect'> | undefined): void {
    if (!ride) return;
    if (!this.#page.open) return this.findAnew();
    this.#mayRun = false;
    this.close();
    // An offer that has come meanwhile stays in front: the home screen beneath it finds the ride by itself.
    if (!nav.shows('ShowCourseAppLaunch')) void nav.push('ClickCollect', ride);
  }
  /** A planned ride, accepted meanwhile, has led to a new home screen, which may have asked before this one began. */
  private findAnew(): void {
    if (!this.#page.frame.open && nav.pages[0]?.name === 'HomePage') goHome('instant');
  }

  /** Gives nothing when the driver has closed the sheet while the phone was still looking for its position. */
  private async start(): Promise<Needs<'ClickCollect'> | undefined> {
    const { latitude, longitude } = await whereTheDriverStands();
    if (!this.#isOpen) return undefined;
    const { destination, phoneController, typePickup, codeParrainController } = userPickupProvider;
    const { latitude: north = 0, longitude: east = 0 } = destination ?? {};
    if (metresBetween({ latitude, longitude }, { latitude: north, longitude: east }) < SHORTEST)
      throw new Refusal(t('Vous ne pouvez pas lancer une course de moins de 50m'));
    const form = {
      lieuDepart: Lieu.toJson({ latitude, longitude }),
      lieuArrive: Lieu.toJson(destination!),
      indicatifTel: phoneController.indicatif,
      tel: phoneController.number.text,
      type: typePickup,
      codeParrain: codeParrainController.text,
    };
    const course = await createPickup(form, this.#mayRun);
    return { course, depart: { nom: course.lieuDepart, latitude, longitude } };
  }

  /** The sheet stays as it is, whatever the reason. */
  private async refused(error: unknown): Promise<void> {
    const { open, frame } = this.#page;
    // By now the home screen shows a ride: this one, or one that was accepted.
    if (!open && frame.open) return;
    if (error instanceof Refusal) {
      await showMessage(error.message, error.tone);
      return;
    }
    console.warn(`The pickup did not start. ${String(error)}`);
    this.#mayRun ||= !isRefused(error);
    if (!open && this.#mayRun) this.findAnew();
    // The driver was faster than the answer.
    if (open && !this.#isOpen && this.#page.frame.layers.length === 0) this.close();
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
