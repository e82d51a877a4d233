import { expect, test } from 'vitest';
import { startBackEnd } from '../testing';

const place = (nom: string) => ({ nom, latitude: 6.4, longitude: 2.4 });
const at = (day: number, time: string) => `2026-03-${day}T${time}:00.000`;
const written = {
  lieuDepart: place('A'),
  pointDeRencontre: place('B'),
  pointDeDescentePrevu: place('C'),
  lieuArrivee: place('D'),
  lieuDepartRetour: place('D'),
  pointDeRencontreRetour: place('C'),
  pointDeDescentePrevuRetour: place('B'),
  lieuArriveeRetour: place('A'),
  dateHeureDepart: at(16, '07:30'),
  dateHeureArrive: at(16, '08:00'),
  dateHeureDepartRetour: at(17, '18:00'),
  dateHeureArriveRetour: at(17, '18:30'),
  prix: 0,
  prixPublie: 500,
};
const regular = {
  periode: [at(16, '07:30'), at(18, '07:30')],
  periodeArrivee: [at(16, '08:00'), at(18, '08:00')],
  periodeRetour: [at(17, '18:00')],
  periodeArriveeRetour: [at(17, '18:30')],
};
const there = '16 07:30 08:00 A B C D';
const back = '17 18:00 18:30 D C B A';

test.each([
  ['PONCTUEL', 'ALLERSIMPLE', {}, [there]],
  ['PONCTUEL', 'ALLERRETOUR', {}, [there, back]],
  ['REGULIER', 'ALLERSIMPLE', regular, [there, '18 07:30 08:00 A B C D']],
  ['REGULIER', 'ALLERRETOUR', regular, [there, back, '18 07:30 08:00 A B C D']],
])('a trip that is %s and %s stands as one for each departure', async (typeTrajet, natureTrajet, dates, expected) => {
  const { call } = await startBackEnd().signIn();
  const slot = { typeTrajet, natureTrajet, dateHeureDepart: at(16, '07:30') };
  expect((await call('POST', '/trajet-existe', slot)).body).toEqual({ Done: true });
  await call('POST', '/trajets', { ...written, ...dates, typeTrajet, natureTrajet });
  expect((await call('POST', '/trajet-existe', slot)).body).toEqual({ Done: false });
  expect((await call('POST', '/trajet-existe', { ...slot, dateHeureDepart: at(16, '07:45') })).body.Done).toBe(true);

  const { trajetConducteur } = (await call('GET', '/trajets/avenir')).body;
  const own = trajetConducteur.filter((trip: { prixPublie: number }) => trip.prixPublie === 500);
  const told = own.map((trip: any) =>
    [
      trip.dateHeureDepart.slice(8, 10),
      ...[trip.dateHeureDepart, trip.dateHeureArrive].map((date: string) => date.slice(11, 16)),
      ...[trip.lieuDepart, trip.pointDeRencontre, trip.pointDeDescentePrevu, trip.lieuArrivee].map(({ nom }) => nom),
    ].join(' '),
  );
  expect(told).toEqual(expected);
  expect(new Set(own.map(({ id }: { id: number }) => id)).size).toBe(expected.length);
  expect(own[0].periode).toEqual(typeTrajet === 'REGULIER' ? regular.periode : []);
  // What a passenger pays: commission, tax and insurance come on top.
  expect(own[0].prix).toBe(718);
});

test('the days of a regular trip move together', async () => {
  const { call } = await startBackEnd().signIn();
  await call('POST', '/trajets', { ...written, ...regular, typeTrajet: 'REGULIER', natureTrajet: 'ALLERSIMPLE' });
  const own = async () => {
    const { trajetConducteur } = (await call('GET', '/trajets/avenir')).body;
    return trajetConducteur.filter((trip: { prixPublie: number }) => trip.prixPublie === 500);
  };
  const [, second] = await own();
  const changes = {
    idTrajet: second.id,
    dateHeureDepart: at(19, '09:00'),
    periode: [at(16, '09:00'), at(19, '09:00')],
    periodeArrivee: [at(16, '09:30'), at(19, '09:30')],
  };
  await call('POST', '/trajets/update', changes);
  expect((await own()).map((trip: any) => trip.dateHeureDepart)).toEqual(changes.periode);
});
