// The carpool trip that is open: what the platform adds to it, the answers to its passengers, and its withdrawal.
import { makeAutoObservable } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';
import { contact } from '../../../tasks/conversation';
import { askReason, confirm, wait } from '../../../flow/dialogs';
import { Entry } from '../../../flow/entry';
import { send } from '../../../flow/errand';
import { sayingPlainly, telling } from '../../../flow/errors';
import { goHomeFrom } from '../../../flow/home';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { onReturn } from '../../../flow/repeat';
import { shareText } from '../../../tasks/share';
import { showInvoice } from '../../../tasks/show-invoice';
import { profileProvider } from '../../../holders/ProfileProvider';
import { researchProvider } from '../../../holders/ResearchProvider';
import { t } from '../../../lib/translation';
import type { Facture, Passager, Travel } from '../../../records/trip';
import { bookingAnswer, withdrawal } from '../../../services/errands/trips';
import { PdfInvoiceApi } from '../../../services/invoices/carpool';
import { session } from '../../../services/session';
import { People, readVip } from './People';
import { getSharingMessing } from './share-text';
import { confirmedOf } from './trip-state';

const failed = (error: unknown) => sayingPlainly(t('Une erreur est survenue.'))(error);

export class _TrajetDetailsState {
  views: number;
  /** Most trips have none. */
  readonly invoice: Reading<Facture> | undefined;
  readonly people: People;
  readonly driverVip: Reading<boolean> | undefined;
  /** With a driver who is somebody else. */
  readonly #chat: Reading<string> | undefined;
  readonly #reason = new Entry({
    check: text => (text.trim() ? undefined : t('Veuillez expliquez les raisons')),
  });
  readonly #page: Page<'TrajetDetails'>;
  /** Of the trip that this page was opened for: the driver may have left it, and have another one in front of them. */
  readonly #id: number;

  constructor(page: Page<'TrajetDetails'>) {
    const { id = 0, conducteur } = researchProvider.selectedTravel ?? {};
    this.#page = page;
    this.#id = id;
    this.views = page.needs.count;
    this.people = new People(page, id);
    this.driverVip = conducteur?.id === undefined ? undefined : readVip(page, conducteur.id);
    const [me = 0, driver = me] = [session.user?.id, conducteur?.id];
    if (driver !== me && profileProvider.currentAccount === 'passager')
      this.#chat = new Reading(page, () => FirebaseAPI.checkIfChatAlreadyExists(me, driver));
    makeAutoObservable(this, { invoice: false, people: false, driverVip: false }, { autoBind: true });
    if (!id) return;
    void this.watch(id);
    const invoice = { idTrajet: id, idClient: session.user?.id ?? 0 };
    this.invoice = new Reading(page, () => repository.getFacture(invoice));
    // Passengers ask for seats, pay and cancel meanwhile; and somebody who did not come waits for an answer all the same.
    onReturn(page, () => {
      void researchProvider.reread();
      this.people.askAgain();
    });
  }

  /** Anew after each change: the record itself stays the same one. */
  get trip(): Travel | undefined {
    const travel = researchProvider.selectedTravel;
    return travel && { ...travel };
  }

  /** Only where the conversations can be read is there a way to one with the driver. */
  get isDriverReachable(): boolean {
    return this.#chat?.answer !== undefined;
  }

  private async watch(id: number): Promise<void> {
    try {
      const { vues = 0 } = await repository.watchTrajet({ id });
      this.views = vues;
    } catch (error) {
      console.warn(`Error watching trajet: ${String(error)}`);
    }
  }

  async openInvoice(): Promise<void> {
    const { trip } = this;
    const invoice = this.invoice?.answer;
    const { user } = session;
    if (!invoice || !trip || !user) return;
    await showInvoice(this.#page, () => PdfInvoiceApi.generate(invoice, user, trip), failed);
  }
  share(): void {
    if (this.trip) void shareText(getSharingMessing(this.trip));
  }

  openRoute(): void {
    if (this.trip) void nav.push('ShowRide', { travel: this.trip });
  }
  openPassengers(): void {
    if (this.trip)
      void nav.push('TrajetPassengerDisplayer', { passagers: confirmedOf(this.trip), people: this.people });
  }
  edit(): void {
    const { id, conducteur, idConducteur = 0 } = this.trip ?? {};
    if (id !== undefined) void nav.push('EditTravel', { id, conducteur: conducteur?.id ?? idConducteur }, 'instant');
  }

  async answer({ id = 0, idClient = 0 }: Passager, isWelcome: boolean): Promise<void> {
    const given = { trip: this.#id, idReservation: id, idClient, answer: isWelcome ? 'ACCEPTE' : 'REFUSE' } as const;
    await send(this.#page, bookingAnswer, given, {
      taken: (answer = given.answer) => {
        if (answer === 'ACCEPTE') researchProvider.updatePassagerAccepted(id);
        else researchProvider.updatePassagerRejected(id);
      },
      succeeded: answer => {
        if (answer !== given.answer) void showMessage(t('Vous avez déjà répondu à cette demande.'));
      },
      failed,
    });
  }

  deleteTrip(): Promise<void> {
    const texts = {
      title: t('Suppression du trajet'),
      message: t('Voulez-vous vraiment supprimer ce trajet ?'),
      reasonTitle: t('Raison de la suppression'),
      reasonMessage: t('Expliquez les raisons de la suppression'),
    };
    return this.withdraw(texts, this.isBooked);
  }
  /** Whoever deletes an empty trip may prefer to drive somebody who has paid for a seat by now. */
  private async isBooked(): Promise<boolean> {
    // The look goes on also when a ride leads away from the page: given up, it would let the deletion through.
    const uncover = wait(this.#page, t('Veuillez patienter...'), false);
    await researchProvider.reread();
    uncover();
    // Its hour may have just passed, and the passenger be late.
    if (!this.trip || this.trip.statutTrajet === 'ANNULE' || confirmedOf(this.trip).length === 0) return false;
    void showMessage(t("Un passager a réservé entre-temps : le trajet n'est pas supprimé."), 'warning', 5);
    return true;
  }
  cancelTrip(): Promise<void> {
    return this.withdraw({
      title: t('Annulation du trajet'),
      message: t('Voulez-vous vraiment annuler ce trajet ?'),
      reasonTitle: t("Raison de l'annulation"),
      reasonMessage: t("Expliquez les raisons de l'annulation"),
    });
  }
  private async withdraw(
    texts: Record<'title' | 'message' | 'reasonTitle' | 'reasonMessage', string>,
    isOutdated = async () => false,
  ): Promise<void> {
    if (!(await confirm(this.#page, { title: texts.title, message: texts.message }))) return;
    const motifAnnulation = await askReason(this.#page, {
      title: texts.reasonTitle,
      message: texts.reasonMessage,
      yes: t('Confirmer'),
      no: t('Fermer'),
      reason: this.#reason,
    });
    if (motifAnnulation === undefined || (await isOutdated())) return;
    const given = { idTrajet: this.#id, motifAnnulation };
    await send(this.#page, withdrawal, given, {
      closable: false,
      failed: telling({ explained: [409], tone: 'plain' }),
      succeeded: () => goHomeFrom(this.#page),
    });
  }

  async askDriver(): Promise<void> {
    const driver = this.trip?.conducteur?.id;
    if (driver === undefined) return;
    const message = t('Voulez-vous compléter les informations pour continuer :');
    await contact(this.#page, driver, { message, document: false }, 'instant');
  }
}
