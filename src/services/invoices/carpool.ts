// The invoice of a booking on a shared trip.
import { fcfa, fullDay } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import type { Facture, Lieu, Travel } from '../../records/trip';
import { saveInvoice } from './FileHandleApi';
import { needed, partyOf } from './invoice';
import type { Invoice } from './invoice';

/** Halves go away from zero. */
const rounded = (amount: number) => Math.sign(amount) * Math.round(Math.abs(amount));
const nameOf = (place: Lieu | undefined, which: string) => needed(place?.nom, `the name of the ${which}`);

export function bookingInvoice(booking: Facture, user: User, trip: Travel): Invoice {
  const seats = needed(booking.nbrPlaceReserve, 'a number of seats');
  const insurance = needed(booking.montantAssurance, 'an insurance');
  const price = needed(trip.prixPublie, 'a price');
  const commission = needed(trip.commission, 'a commission') + needed(trip.arrondi, 'its rounding');
  const commissions = rounded(commission * seats);
  return {
    ids: [booking.id, trip.id, user.id],
    party: partyOf(user),
    dates: [
      { label: 'Date : ', text: fullDay(trip.dateHeureDepart) },
      { label: `${t('Heure')} : `, text: trip.dateHeureDepart.toTime() },
    ],
    seats: booking.siege.length ? { label: 'Siège.s : ', text: booking.siege.join(', ') } : undefined,
    cards: {
      departure: [
        { label: `${t('Départ')} :`, text: ` ${needed(trip.lieuDepart, 'a departure').nom ?? ''}` },
        { label: `${t('Point de rencontre')} : `, text: nameOf(trip.lieuDeRencontreDepart, 'meeting point') },
      ],
      arrival: [
        { label: `${t('Arrivée')} :`, text: ` ${nameOf(trip.lieuArrivee, 'arrival')}` },
        { label: `${t('Point de descente')} : `, text: `${nameOf(trip.lieuDeRencontreArrivee, 'drop-off point')} ` },
      ],
    },
    columns: [t('Description'), t('Quantité'), t('Prix unitaire'), t('Total')],
    rows: [
      [t('Trajet'), `${seats}`, fcfa(price), fcfa(price * seats)],
      [t('Assurance'), insurance ? `${seats}` : '_', '_', fcfa(insurance)],
      [t('Commission'), '_', '_', fcfa(commissions)],
    ],
    totals: [
      { label: 'Total HT', text: fcfa(price * seats + insurance + commissions) },
      { label: `${t('TVA sur commission')} (18%) `, text: fcfa(needed(trip.tva, 'a tax') * seats) },
      { label: t('Services détours'), text: fcfa(booking.prixSup * seats) },
    ],
    // What was charged, whatever the lines above add up to.
    total: fcfa(needed(booking.fraisVoyage, 'a total')),
  };
}

export const PdfInvoiceApi = {
  generate: async (booking: Facture, user: User, trip: Travel): Promise<File> =>
    saveInvoice(bookingInvoice(booking, user, trip)),
};
