// One reservation of the owner's vehicle: what belongs to it, and its cancellation until the departure.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../data/repository';
import { askReason, confirm } from '../../flow/dialogs';
import { Entry } from '../../flow/entry';
import { send } from '../../flow/errand';
import { sayingPlainly, telling } from '../../flow/errors';
import { goHomeFrom } from '../../flow/home';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { Reading } from '../../flow/reading';
import { showInvoice } from '../../tasks/show-invoice';
import { every } from '../../flow/repeat';
import { platformNow } from '../../lib/platform-time';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import type { FactureLocation, OneVehiculeResponse, OwnerReservation } from '../../records/rental';
import type { UserDetailsObject } from '../../records/statistics';
import { cancellation } from '../../services/errands/rental';
import { makeRentalInvoice } from '../../services/invoices/jobs';
import { session } from '../../services/session';

export class _LocationReservationDetailsState {
  readonly reservation: OwnerReservation;
  readonly vehicle: Reading<OneVehiculeResponse>;
  readonly invoice: Reading<FactureLocation>;
  /** Nobody has to reach one who has not paid. */
  readonly client: Reading<UserDetailsObject> | undefined;
  private now = platformNow(clock.now());
  readonly #page: Page<'LocationReservationDetails'>;

  constructor(page: Page<'LocationReservationDetails'>) {
    this.#page = page;
    this.reservation = page.needs.reservation;
    const parts = { reservation: false, vehicle: false, invoice: false, client: false };
    makeAutoObservable(this, parts, { autoBind: true });
    every(page, 1000, () => (this.now = platformNow(clock.now())));

    const { vehicule, dateDepart, dateRetour, estPayer, idClient } = this.reservation;
    this.vehicle = new Reading(page, () => repository.getOneVehicule(vehicule.id ?? 0, dateDepart, dateRetour));
    const invoice = { idReservation: this.id, idClient: session.user?.id ?? 0 };
    this.invoice = new Reading(page, () => repository.getFactureLocation(invoice));
    if (!estPayer) return;
    // The day has come, and the owner has to reach them.
    this.client = new Reading(page, () => repository.getPersonDetails({ id: idClient ?? 0 }), 5000);
  }

  private get id(): number {
    return this.reservation.id ?? 0;
  }
  /** Until the departure. */
  get canCancel(): boolean {
    const { dateDepart, statut } = this.reservation;
    return dateDepart.instant > this.now && statut !== 'ANNULE';
  }

  async openInvoice(): Promise<void> {
    const { answer } = this.invoice;
    if (!answer) return;
    await showInvoice(this.#page, () => makeRentalInvoice(answer), sayingPlainly(t('Une erreur est survenue.')));
  }

  async cancel(): Promise<void> {
    const isSure = await confirm(this.#page, {
      title: t('Confirmation'),
      message: t('Voulez-vous vraiment annuler votre réservation ? Les frais de réservation ne sont pas remboursés !'),
    });
    if (!isSure) return;
    const motifAnnulation = await askReason(this.#page, {
      title: t('Annulation'),
      message: t('Expliquez les raisons'),
      yes: t('Suivant'),
      reason: new Entry({
        check: text => (text.trim() ? undefined : t("Vous devez expliquer les raisons de l'annulation.")),
      }),
    });
    if (motifAnnulation === undefined) return;
    const given = { idReservation: this.id, motifAnnulation, day: this.#page.needs.day };
    await send(this.#page, cancellation, given, {
      wait: t('Annulation en cours...'),
      closable: false,
      failed: telling({ explained: [409], tone: 'plain' }),
      succeeded: () => {
        void showMessage(t('Réservation annulée avec succès.'));
        goHomeFrom(this.#page);
      },
    });
  }
}
