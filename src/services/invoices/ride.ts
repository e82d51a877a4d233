// The invoices of rides on demand: with a passenger who has an account, and of street pickups.
import { fcfa, fullDay } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import type { DemandeCourse } from '../../records/ride';
import { saveInvoice } from './FileHandleApi';
import { needed, partyOf, phoneOf, realFcfa } from './invoice';
import type { Invoice } from './invoice';

function invoiceOf(ride: DemandeCourse, passenger: (number | undefined)[], party: Invoice['party']): Invoice {
  const { assurance = 0, commission = 0, tva = 0, prixFinal, dateCreation } = ride;
  const created = dateCreation === undefined ? Stamp.local() : Stamp.parse(dateCreation);
  return {
    ids: [ride.id, needed(ride.conducteur, 'a driver').id, ...passenger],
    party,
    dates: [{ label: 'Date : ', text: fullDay(needed(created, 'a date that can be read')) }],
    cards: {
      departure: [{ label: `${t('Départ')} :`, text: ` ${ride.lieuDepart}` }],
      arrival: [{ label: `${t('Arrivée')} :`, text: ` ${ride.lieuArrive}` }],
    },
    columns: [t('Description'), t('Quantité'), t('Prix unitaire'), t('Total')],
    rows: [
      [t('Course'), '_', '_', realFcfa(prixFinal - (assurance + commission + tva))],
      [t('Assurance'), '_', '_', fcfa(assurance)],
      [t('Commission'), '_', '_', realFcfa(commission)],
    ],
    totals: [
      { label: 'Total HT', text: realFcfa(prixFinal - tva) },
      { label: t('TVA sur commission'), text: realFcfa(tva) },
    ],
    total: fcfa(prixFinal),
  };
}

/** A ride booked for somebody else names that person's number. */
export function rideInvoice(passenger: User, ride: DemandeCourse): Invoice {
  const party = partyOf(passenger);
  const name = ride.pour_autrui ? phoneOf(ride) : party.name;
  return invoiceOf(ride, [passenger.id], { ...party, name });
}

export const pickupInvoice = (ride: DemandeCourse): Invoice =>
  invoiceOf(ride, [], { name: `${phoneOf(ride)} `, lines: [] });

export const PdfInvoiceApiCourse = {
  generate: async (passenger: User, ride: DemandeCourse): Promise<File> => saveInvoice(rideInvoice(passenger, ride)),
};
export const PdfInvoiceApiClick = {
  generate: async (ride: DemandeCourse): Promise<File> => saveInvoice(pickupInvoice(ride)),
};
