// What a driver sends to others about a carpool trip: who drives, when, from where to where, the price, and a link to it.
import { encodeId, fullDay } from '../../../lib/formats';
import { settings } from '../../../lib/settings';
import { t } from '../../../lib/translation';
import type { Conducteur, Travel } from '../../../records/trip';

const pictos = {
  SOCIETE: () => `🚌 ${t('Société')}`,
  TAXIMAN: () => '🚖 Taxi',
  CONDUCTEUR: () => '🏍️ Moto',
};
const getPicto = ({ typePref = '' }: Conducteur): string =>
  typePref in pictos ? pictos[typePref as keyof typeof pictos]() : `🚙 ${t('Particulier')}`;

/** Only a company is named in full. */
function getOwner({ typePref, personne }: Conducteur): string {
  const { firstname = '', lastname = '' } = personne ?? {};
  const last = typePref === 'SOCIETE' || !lastname ? lastname : `${lastname.slice(0, 1)}.`;
  return [firstname, last].filter(Boolean).join(' ');
}

export function getSharingMessing(trip: Travel): string {
  const { id = 0, lieuDepart, lieuArrivee, dateHeureDepart, prix, conducteur = {} } = trip;
  const owner = getOwner(conducteur);
  const lines = [
    `${getPicto(conducteur)}${owner && ` · ${t('{owner} vous emmène !', { owner })}`}`,
    `📅 ${t('Le {dateDepart} à {heureDepart}', { dateDepart: fullDay(dateHeureDepart), heureDepart: dateHeureDepart.toTime() })}`,
    lieuDepart?.nom && `🟢 ${t('Départ')} : ${lieuDepart.nom}`,
    lieuArrivee?.nom && `🔴 ${t('Arrivée')} : ${lieuArrivee.nom}`,
    prix !== undefined && `💰 ${t('{price} FCFA par passager', { price: prix })}`,
    `${t('Réservez votre place :')} ${settings.servicesPage}/services?type=covoiturage&id=${encodeId(id)}`,
  ];
  return lines.filter(Boolean).join('\n');
}
