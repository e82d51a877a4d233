import { expect, test } from 'vitest';
import { Stamp } from '../../../lib/stamp';
import { Travel } from '../../../records/trip';
import { completeTrip } from './complete-trip';

const at = (text: string) => Stamp.parse(text)!;
/** Every answer that a driver may have given before changing kind and nature. */
const answers = {
  lieuDepart: { nom: 'A' },
  lieuDeRencontreDepart: { nom: 'B' },
  lieuDeRencontreArrivee: { nom: 'C' },
  lieuArrivee: { nom: 'D' },
  dateHeureDepart: at('2026-03-02T07:30'),
  dateHeureArrive: at('2026-03-02T08:15'),
  dateHeureDepartRetour: at('2026-03-02T18:00'),
  dateHeureArriveRetour: at('2026-03-02T18:50'),
  regulierDepartAller: [at('2026-03-02T07:30'), at('2026-03-04T07:30')],
  regulierDepartRetour: [at('2026-03-02T18:00')],
  repeatHebdo: true,
  prixPublie: 1200,
};

test.each([
  ['PONCTUEL', 'ALLERSIMPLE', [[], [], [], []], false, false],
  ['PONCTUEL', 'ALLERRETOUR', [[], [], [], []], true, false],
  ['REGULIER', 'ALLERSIMPLE', [['07:30', '07:30'], ['08:15', '08:15'], [], []], false, true],
  ['REGULIER', 'ALLERRETOUR', [['07:30', '07:30'], ['08:15', '08:15'], ['18:00'], ['18:50']], true, true],
])('a trip that is %s and %s goes out with its own dates only', (typeTrajet, natureTrajet, lists, returns, repeats) => {
  const trip = Travel.toJson(completeTrip({ ...answers, typeTrajet, natureTrajet }, 'MOTO'));
  const times = ['periode', 'periodeArrivee', 'periodeRetour', 'periodeArriveeRetour'].map(key =>
    ((trip[key] ?? []) as string[]).map(date => date.slice(11, 16)),
  );
  expect(times).toEqual(lists);
  expect(trip).toMatchObject({ prix: 0, prixPublie: 1200, moyenTransport: 'MOTO', estHebdo: repeats, coord: [] });
  const places = ['lieuDepartRetour', 'pointDeRencontreRetour', 'pointDeDescentePrevuRetour', 'lieuArriveeRetour'];
  const names = places.map(key => (trip[key] as { nom: string } | null)?.nom);
  expect(names).toEqual(returns ? ['D', 'C', 'B', 'A'] : [undefined, undefined, undefined, undefined]);
  expect(trip.dateHeureDepartRetour !== null).toBe(returns);
});
