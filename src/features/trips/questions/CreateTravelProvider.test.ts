import { expect, test } from 'vitest';
import { Stamp } from '../../../lib/stamp';
import { Prix } from '../../../records/trip';
import { CreateTravelProvider } from './CreateTravelProvider';

const cotonou = { nom: 'Cotonou', latitude: 6.37, longitude: 2.39 };
const parakou = { nom: 'Parakou', latitude: 9.34, longitude: 2.63 };
const market = { nom: 'Marché Dantokpa', latitude: 6.373, longitude: 2.435 };

test('a meeting point belongs to its town', () => {
  const trip = new CreateTravelProvider();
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

test('chosen days stand in their order, each once, also where they have an hour already', () => {
  const trip = new CreateTravelProvider({ regulierDepartAller: [Stamp.of(2026, 3, 6, 7, 30)] });
  const days = () => trip.travel.regulierDepartAller.map(({ day }) => day);
  for (const day of [6, 2, 6]) trip.addStartDays(Stamp.of(2026, 3, day));
  expect(days()).toEqual([2, 6]);
  trip.removeStartDays(Stamp.of(2026, 3, 2));
  expect(days()).toEqual([6]);
});

test('a price stays within its bounds', () => {
  const trip = new CreateTravelProvider();
  const price = { prix: 1000, prixMin: 960, prixJaune: 1025, prixRouge: 1060 };
  expect(() => Prix.fromJson({ ...price, prixRouge: null })).toThrow();
  trip.setTravelPriceObject(Prix.fromJson(price));
  trip.updateWantToEdit(true);
  const after = (step: () => void) => [1, 2, 3].map(() => (step(), trip.travelPrice));
  expect(after(trip.incrementTravelPrice)).toEqual([1025, 1050, 1050]);
  expect(after(trip.decrementTravelPrice)).toEqual([1025, 1000, 975]);
});
