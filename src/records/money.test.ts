import { expect, test } from 'vitest';
import {
  LieuDepart,
  Parrainage,
  Reservation,
  StripeConfig,
  Trajet,
  Transaction,
  TransactionZentaxi,
  TransactionZentaxiResponse,
  WalletResponse,
} from './money';

test.each([
  ['12.5', 12.5],
  [12, 12],
  ['abc', 0],
  [[7], 0],
  [undefined, 0],
])('the distance %j of a trip in the wallet counts as %d', (distance, read) => {
  expect(Trajet.fromJson({ distance }).distance).toBe(read);
});

test('a line of the wallet overlooks a booking or trip that is no object, and leaves its key out', () => {
  const line = Transaction.fromJson({ montant: 500, reservation: 12, trajet: 'x' });
  expect(line).toMatchObject({ montant: 500, reservation: undefined, trajet: undefined });
  const written = Object.keys(Transaction.toJson(line));
  for (const key of ['reservation', 'trajet']) expect(written).not.toContain(key);
  expect(written.indexOf('typeTransaction')).toBeLessThan(written.indexOf('type'));
  const whole = Transaction.fromJson({ reservation: { idCode: 4 }, trajet: { lieuDepart: { latitude: 6 } } });
  expect(Transaction.toJson(whole)).toMatchObject({
    reservation: { idCode: 4 },
    trajet: { lieuDepart: { latitude: 6 } },
  });
  expect(Transaction.toJson(whole).trajet).not.toHaveProperty('pointDeRencontre');
});

test.each([
  [
    WalletResponse,
    { solde_minimum: 500.9, transactions: [3] },
    { solde_minimum: 500, transactions: [3], wallet: null },
  ],
  [Reservation, {}, { estPayer: null, idCode: null }],
  [TransactionZentaxi, {}, { fedapayId: '', demandebyUser: false, bonus_ca: false, pourboir: false, isAuto: null }],
  [Transaction, { montant: 1500.5, trajet: { prix: 99.5 } }, { montant: 1500.5, trajet: { prix: 99.5 } }],
  [TransactionZentaxiResponse, {}, { transaction: [], virementsTraites: [] }],
  [Parrainage, {}, { code: '', actif: false, totalGain: 0, notCourseList: [] }],
])('$name reads %j', (record, json, written) => {
  expect(record.toJson(record.fromJson(json) as never)).toMatchObject(written);
});

test.each([
  [Transaction, { id: 1.5 }, 'Transaction.id: expected a whole number'],
  [Transaction, { trajet: { prix: '5' } }, 'Transaction.trajet.prix: expected a number'],
  [LieuDepart, { latitude: '6.37' }, 'LieuDepart.latitude: expected a number'],
  [StripeConfig, { id: 1.5 }, 'StripeConfig.id: expected a whole number'],
])('$name refuses %j', (record, json, message) => {
  expect(() => record.fromJson(json)).toThrow(message);
});
