import { autorun } from 'mobx';
import { beforeEach, expect, it } from 'vitest';
import { Travel } from '../records/trip';
import { ResearchProvider } from './ResearchProvider';

let provider: ResearchProvider;
const trip = (id: number, ...statuts: string[]) =>
  Travel.fromJson({ id, passagers: statuts.map((statut, index) => ({ id: id * 10 + index, statut })) });
const bookings = ({ passagers }: Travel) => passagers.map(({ id, statut }) => `${id} ${statut}`);

beforeEach(() => (provider = new ResearchProvider()));

it('marks an answered booking in the list’s own record, moves it to the end, and has it drawn anew', () => {
  const listed = trip(1, 'PASSIF', 'PASSIF', 'PASSIF');
  provider.setSelectedTravel(listed);
  const drawn: string[][] = [];
  autorun(() => drawn.push(bookings(provider.selectedTravel!)));
  provider.updatePassagerAccepted(10);
  provider.updatePassagerRejected(11);
  provider.updatePassagerAccepted(99);
  expect(bookings(listed)).toEqual(['12 PASSIF', '10 ACCEPTE', '11 REFUSE']);
  provider.updatePassagerAccepted(10);
  expect(bookings(listed)).toEqual(['12 PASSIF', '11 REFUSE', '10 ACCEPTE']);
  expect(drawn[1]).toEqual(['11 PASSIF', '12 PASSIF', '10 ACCEPTE']);
});

it('keeps an answer that arrives while another trip is open for the one that it was given for', () => {
  const other = trip(2, 'PASSIF');
  provider.setSelectedTravel(other);
  provider.updatePassagerAccepted(10);
  expect(bookings(other)).toEqual(['20 PASSIF']);
  const older = trip(1, 'PASSIF', 'PASSIF');
  provider.setSelectedTravel(older);
  expect(bookings(older)).toEqual(['11 PASSIF', '10 ACCEPTE']);
  const newer = trip(1, 'ACTIF', 'PASSIF');
  provider.setSelectedTravel(newer);
  provider.updatePassagerAccepted(10);
  expect(bookings(newer)).toEqual(['10 ACTIF', '11 PASSIF']);
});

it('brings changes only to the trip that they belong to', () => {
  const listed = trip(1);
  provider.setSelectedTravel(listed);
  provider.patch(2, { prixPublie: 500 });
  expect(listed.prixPublie).toBeUndefined();
  provider.patch(1, { prixPublie: 500 });
  expect(listed.prixPublie).toBe(500);
});
