import { expect, test } from 'vitest';
import {
  Alert,
  Conducteur,
  Escale,
  Facture,
  Lieu,
  MyTravels,
  newTravel,
  Passager,
  Travel,
  TravelUpdateRequest,
} from './trip';

test('a new trip is sent with its lists, and with nothing that has not been chosen', () => {
  const sent = Travel.toJson({ ...newTravel(), lieuDepart: { nom: 'Cotonou' }, comment: 'Deux valises' });
  expect(sent).toMatchObject({ infosSup: 'Deux valises', dateAnnulation: null, passagers: [], conducteur: null });
  expect(sent).toMatchObject({ periode: null, periodeRetour: [], periodeArrivee: [], periodeArriveeRetour: [] });
  expect(sent.lieuDepart).toMatchObject({ id: null, nom: 'Cotonou' });
  expect(Travel.fromJson(sent).regulierDepartAller).toEqual([]);
});

test('an edited trip is sent without what the back end alone decides', () => {
  const sent = TravelUpdateRequest.toJson({
    ...Travel.fromJson({ id: 3, vues: 9, periode: ['2024-05-02'] }),
    idTrajet: 3,
  });
  expect(sent).toMatchObject({ idTrajet: 3, periode: ['2024-05-02T00:00:00.000'], typeTrajet: null });
  for (const key of ['id', 'vues', 'score', 'idEvent', 'parentDateDepart']) expect(sent).not.toHaveProperty(key);
});

test.each([
  [Travel, { nombrePlace: 3.7, vues: null }, { nombrePlace: 3, vues: 0, isVip: false, estHebdo: null, coord: [] }],
  [Travel, { conducteur: { rating: 4.5 } }, { conducteur: { rating: 4.5 } }],
  [Travel, { listeEscales: [null, { nom: 'Bohicon' }] }, { listeEscales: [null, { id: 0, nom: 'Bohicon' }] }],
  [Lieu, {}, { id: 0, latitude: null }],
  [Escale, {}, { inter: true, parent: 0 }],
  [Passager, { virementRecu: 'oui' }, { virementRecu: 'oui', estPayer: false }],
  [Alert, {}, { sieges: 1 }],
  [Facture, {}, { prixSup: 0, siege: [], dateReservation: null }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test("a trip's driver is written without the person and vehicle that are missing", () => {
  const bare = Conducteur.toJson({ id: 7 });
  expect(bare).toMatchObject({ id: 7, rating: null });
  expect(bare).not.toHaveProperty('personne');
  expect(bare).not.toHaveProperty('vehicule');
  expect(Conducteur.toJson(Conducteur.fromJson({ personne: { age: 30 } }))).toMatchObject({ personne: { age: 30 } });
});

test.each([
  [Travel, { flexibilite: '5' }, 'Travel.flexibilite: expected a whole number'],
  [Travel, { conducteur: { id: 4.5 } }, 'Travel.conducteur.id: expected a whole number'],
  [Travel, { coord: [[6.3, 2.4]] }, 'Travel.coord[0]: expected an object'],
  [Travel, { periode: [1_714_600_000] }, 'Travel.periode[0]: expected a date-time'],
  [Passager, { estPayer: 'oui' }, 'Passager.estPayer: expected a truth value'],
  [MyTravels, { trajetConducteur: [] }, 'MyTravels.trajetPassager: expected a value'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
