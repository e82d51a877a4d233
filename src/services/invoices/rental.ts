// The invoice of a rented vehicle.
import { fcfa, fullDay } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import { isObject } from '../../records/codec';
import type { JsonObject } from '../../records/codec';
import type { FactureLocation } from '../../records/rental';
import { saveInvoice } from './FileHandleApi';
import { needed, partyOf, phoneOf } from './invoice';
import type { Invoice } from './invoice';

const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
const priceOf = (vehicle: JsonObject, key: string) => {
  const price = vehicle[key];
  return needed(typeof price === 'number' ? price : undefined, key);
};

export function rentalInvoice(rental: FactureLocation, user: User, vehicle: JsonObject): Invoice {
  const days = rental.nombreJours ?? 0;
  const where = needed(rental.horsPerimetre, 'knowing where the vehicle went') ? 'HorsVille' : '';
  const price = priceOf(vehicle, `prixPublieJournalier${where}`);
  const commission = (priceOf(vehicle, `prixJournalier${where}`) - price) * days;
  if (!Number.isInteger(commission)) throw new Error('No invoice with a commission in fractions of a franc');

  const owner = needed(isObject(vehicle.user) ? vehicle.user : undefined, 'an owner');
  const initial = needed(Array.from(textOf(owner.lastname))[0], 'the owner’s last name');
  const contact = phoneOf({ indicatifTel: textOf(owner.indicatifTel), tel: textOf(owner.tel) });
  return {
    ids: [rental.id, typeof vehicle.id === 'number' ? vehicle.id : undefined, user.id],
    party: partyOf(user),
    dates: [
      { label: 'Début : ', text: fullDay(needed(rental.dateDepart, 'a first day')) },
      { label: 'Fin : ', text: fullDay(needed(rental.dateRetour, 'a last day')) },
    ],
    cards: {
      owner: [
        { label: `${t('Propriétaire')} : `, text: `${textOf(owner.firstname)} ${initial}.` },
        { label: `${t('Contact')} : `, text: contact },
      ],
    },
    columns: [t('Description'), t('Jour.s'), t('Prix journalier'), t('Total')],
    rows: [
      [
        `${textOf(vehicle.types)} ${textOf(vehicle.marque)} (model: ${textOf(vehicle.model)})`,
        `${days}`,
        fcfa(price),
        fcfa(price * days),
      ],
      [t('Commission'), '_', '_', fcfa(commission)],
    ],
    totals: [],
    total: fcfa(rental.fraisReservation ?? 0),
  };
}

export const PdfInvoiceApiLocation = {
  generate: async (rental: FactureLocation, user: User, vehicle: JsonObject): Promise<File> =>
    saveInvoice(rentalInvoice(rental, user, vehicle)),
};
