import { expect, it } from 'vitest';
import { FactureVtc } from '../../records/ride';
import { paymentRows, priceRows, rideRows, shareRows } from './invoice-rows';

const facture = (more = {}) =>
  FactureVtc.fromJson({
    distance_parcourue: 12,
    duree_course: 3725,
    hlp: { distance: 2.35, cout: 75 },
    assurance: 50,
    cout_total: 1500,
    commission_client: 70,
    pourcentageClient: 5,
    commission_conducteur: 140,
    pourcentageConducteur: 10,
    cout_conducteur: 1240,
    ...more,
  });
const pairs = (rows: { label: string; value: string }[]) => rows.map(({ label, value }) => `${label}: ${value}`);

it('writes distances with a decimal and durations with their hours', () => {
  expect(rideRows(facture()).map(({ value }) => value)).toEqual([
    '2.35',
    '00:00:00',
    '12.0',
    '01:02:05',
    '00:00:00',
    '0',
  ]);
});

it.each([
  ['NORMAL', 'Distance course: 0 F'],
  ['HORAIRE', 'Durée course: 0 F'],
  ['AUTRE', undefined],
])('a ride of the kind %s shows what it is paid by', (typeCourse, row) => {
  expect(pairs(priceRows(facture(), typeCourse)).find(text => / course:/.test(text))).toBe(row);
});

it.each([
  [{}, ['Réglé en espèces: 1500 F']],
  [{ paiement_wallet: true }, ['Réglé en espèces: 1500 F']],
  [{ paiement_wallet: true, passager: { id: 2 } }, ['Réglé par portefeuille: 1500 F']],
  [{ cout_reduit: 1600 }, ['Réduction: -100 F', 'Réglé en espèces: 1600 F']],
])('a payment with %j', (more, rows) => {
  expect(pairs(paymentRows(facture(more)))).toEqual(rows);
});

it.each([
  [50, ['-50 F', '1450 F', '-70 F', '1380 F']],
  [null, ['-0 F', '1500 F', '-70 F', '1430 F']],
])('shares the total with an insurance of %s', (assurance, values) => {
  expect(shareRows(facture({ assurance })).map(([, value]) => value)).toEqual([
    '1500 F',
    ...values,
    '-140 F',
    '-0 F',
    '1240 F',
  ]);
});
