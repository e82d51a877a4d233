import { expect, it } from 'vitest';
import { Travel } from '../../../records/trip';
import { getSharingMessing } from './share-text';

const personne = { firstname: 'Koffi', lastname: 'Dossou' };
const trip = { id: 42, dateHeureDepart: '2026-03-05T18:30:00', prix: 750, lieuDepart: { nom: 'Cotonou, Littoral' } };

it.each([
  ['SOCIETE', '🚌 Société · Koffi Dossou vous emmène !'],
  ['TAXIMAN', '🚖 Taxi · Koffi D. vous emmène !'],
  ['CONDUCTEUR', '🏍️ Moto · Koffi D. vous emmène !'],
  [null, '🚙 Particulier · Koffi D. vous emmène !'],
])('names a driver of the kind %s', (typePref, line) =>
  expect(getSharingMessing(Travel.fromJson({ ...trip, conducteur: { typePref, personne } })).split('\n')[0]).toBe(line),
);

it('tells what is known of a trip, and where to book it', () => {
  expect(getSharingMessing(Travel.fromJson(trip)).split('\n').slice(1)).toEqual([
    '📅 Le 05/03/2026 à 18:30',
    '🟢 Départ : Cotonou, Littoral',
    '💰 750 FCFA par passager',
    expect.stringMatching(/^Réservez votre place : http.*\/services\?type=covoiturage&id=NDI$/),
  ]);
});
