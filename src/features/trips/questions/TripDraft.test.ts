import { expect, test } from 'vitest';
import { TripDraft } from './TripDraft';

const cotonou = { nom: 'Cotonou', latitude: 6.37, longitude: 2.39 };
const parakou = { nom: 'Parakou', latitude: 9.34, longitude: 2.63 };
const market = { nom: 'Marché Dantokpa', latitude: 6.373, longitude: 2.435 };

test('a meeting point belongs to its town', () => {
  const trip = new TripDraft();
  trip.chooseDepart(cotonou);
  trip.meeting.mark(market);
  trip.meeting.name(market);
  trip.chooseDepart({ ...cotonou });
  expect([trip.meeting.text.text, trip.meeting.chosen]).toEqual([market.nom, market]);
  trip.chooseDepart(parakou);
  expect([trip.meeting.text.text, trip.meeting.pin]).toEqual(['', undefined]);
  trip.meeting.text.type('Gare routière');
  expect(trip.meeting.chosen).toEqual({ nom: 'Gare routière', latitude: 0, longitude: 0 });
});
