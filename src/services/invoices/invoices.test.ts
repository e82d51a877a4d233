import { beforeEach, expect, it, vi } from 'vitest';
import { startBackEnd } from '../../../simulator/back-end/testing';
import { initHttpClient } from '../../data/http';
import { simulatePhone } from '../../phone/simulated';
import { User } from '../../records/account';
import { FactureLocation } from '../../records/rental';
import { DemandeCourse } from '../../records/ride';
import { Facture, Travel } from '../../records/trip';
import { bookingInvoice } from './carpool';
import { drawInvoice } from './draw';
import type { Invoice } from './invoice';
import { sendPickupInvoice, sendRideInvoice } from './jobs';
import { latin } from './latin';
import { rentalInvoice } from './rental';
import { PdfInvoiceApiClick, pickupInvoice, rideInvoice } from './ride';
import { textsOf } from './testing';

simulatePhone();
const ayaba = {
  id: 1025,
  lastname: 'Dossou',
  firstname: 'Ayaba',
  indicatifTel: '229',
  tel: '0161000102',
  email: 'ayaba@exemple.bj',
};
const course = {
  id: 412,
  conducteur: { id: 37 },
  passager: ayaba,
  lieuDepart: 'Étoile Rouge',
  lieuArrive: 'Dantokpa',
  indicatifTel: '229',
  tel: '0162',
  dateCreation: '2025-01-31T23:30:00.000Z',
  prixFinal: 1500,
  assurance: 200,
  commission: 100,
  tva: 18,
};
const rideOf = (more = {}) => DemandeCourse.fromJson({ ...course, ...more });
const userOf = (more = {}) => User.fromJson({ ...ayaba, ...more });
/** The last column of the table, then the totals. */
const amounts = ({ rows, totals, total }: Invoice) => [
  ...rows.map(row => row.at(-1)),
  ...totals.map(({ text }) => text),
  total,
];

it.each([
  [{}, ['1182.0 fcfa', '200 fcfa', '100.0 fcfa', '1482.0 fcfa', '18.0 fcfa', '1500 fcfa']],
  [
    { prixFinal: 2500, assurance: null, commission: null, tva: null },
    ['2500.0 fcfa', '0 fcfa', '0.0 fcfa', '2500.0 fcfa', '0.0 fcfa', '2500 fcfa'],
  ],
  [
    { prixFinal: 1000, assurance: 0, commission: 418.33, tva: 0.1 },
    ['581.57 fcfa', '0 fcfa', '418.33 fcfa', '999.9 fcfa', '0.1 fcfa', '1000 fcfa'],
  ],
  [{ prixFinal: 100, tva: 17.25 }, ['-217.25 fcfa', '200 fcfa', '100.0 fcfa', '82.75 fcfa', '17.25 fcfa', '100 fcfa']],
])('a ride and a street pickup with %j cost the same', (more, expected) => {
  expect(amounts(rideInvoice(userOf(), rideOf(more)))).toEqual(expected);
  expect(amounts(pickupInvoice(rideOf(more)))).toEqual(expected);
});

it.each([
  ['whole', {}, {}, 'Dossou Ayaba'],
  ['cut after 20 letters', {}, { lastname: 'Ahouansou-', firstname: 'Marie-Bénédicte' }, 'Ahouansou- Marie-Bén'],
  ['by the number of the person it was booked for', { pour_autrui: true }, {}, '2290162'],
  ['by the first name alone', {}, { lastname: null }, 'Ayaba'],
])('a ride’s invoice names the passenger %s', (_, ride, user, name) => {
  const { party } = rideInvoice(userOf(user), rideOf(ride));
  expect(party).toEqual({ name, lines: ['2290161000102', 'ayaba@exemple.bj'] });
});

it('dates an invoice as the ride was dated, or today', () => {
  expect(pickupInvoice(rideOf()).dates[0].text).toBe('31/01/2025');
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-03-04T23:30:00Z') });
  expect(pickupInvoice(rideOf({ dateCreation: null })).dates[0].text).toBe('05/03/2025');
  vi.useRealTimers();
});

const booking = { id: 51, nbrPlaceReserve: 2, montantAssurance: 200, prixSup: 500, fraisVoyage: 7500, siege: ['A1'] };
const trip = {
  id: 940,
  dateHeureDepart: '2025-06-01T07:45:00',
  prixPublie: 3000,
  commission: 450,
  arrondi: 0.25,
  tva: 81,
  lieuDepart: { nom: 'Cotonou' },
  pointDeRencontre: { nom: 'Jonquet' },
  lieuArrivee: { nom: 'Parakou' },
  pointDeDescentePrevu: { nom: 'Arzèkè' },
};
const bookingOf = (more = {}, moreTrip = {}) =>
  bookingInvoice(Facture.fromJson({ ...booking, ...more }), userOf(), Travel.fromJson({ ...trip, ...moreTrip }));

it('a booking is charged by the seat, and its total is what was charged', () => {
  const invoice = bookingOf();
  expect(invoice.rows).toEqual([
    ['Trajet', '2', '3000 fcfa', '6000 fcfa'],
    ['Assurance', '2', '_', '200 fcfa'],
    ['Commission', '_', '_', '901 fcfa'],
  ]);
  expect(amounts(invoice).slice(3)).toEqual(['7101 fcfa', '162 fcfa', '1000 fcfa', '7500 fcfa']);
  expect(invoice.dates.map(date => date!.text)).toEqual(['01/06/2025', '07:45']);
  const bare = bookingOf({ montantAssurance: 0, siege: [] });
  expect([bare.rows[1], bare.seats]).toEqual([['Assurance', '_', '_', '0 fcfa'], undefined]);
});

const dates = { dateDepart: '2025-06-01T23:30:00.000Z', dateRetour: '2025-06-04' };
const rental = { id: 310, ...dates, nombreJours: 3, horsPerimetre: false };
const vehicle = {
  id: 77,
  types: 'VOITURE',
  marque: 'Toyota',
  model: 'RAV4',
  prixPublieJournalier: 20000,
  prixJournalier: 23000,
  prixPublieJournalierHorsVille: 25000,
  prixJournalierHorsVille: 29000,
  user: { firstname: 'Koffi', lastname: 'Mensah', indicatifTel: '229', tel: '0161' },
};
const rentalOf = (more = {}, moreVehicle = {}) =>
  rentalInvoice(FactureLocation.fromJson({ ...rental, ...more }), userOf(), { ...vehicle, ...moreVehicle });

it.each([
  [{}, ['3', '20000 fcfa', '60000 fcfa'], '9000 fcfa', '0 fcfa'],
  [{ horsPerimetre: true, fraisReservation: 87000 }, ['3', '25000 fcfa', '75000 fcfa'], '12000 fcfa', '87000 fcfa'],
  [{ nombreJours: null }, ['0', '20000 fcfa', '0 fcfa'], '0 fcfa', '0 fcfa'],
])('a rental with %j takes the prices of where it went', (more, line, commission, total) => {
  const invoice = rentalOf(more);
  expect(invoice.rows).toEqual([
    ['VOITURE Toyota (model: RAV4)', ...line],
    ['Commission', '_', '_', commission],
  ]);
  expect(invoice.total).toBe(total);
  // As the platform writes them.
  expect(invoice.dates.map(date => date!.text)).toEqual(['01/06/2025', '04/06/2025']);
  expect(invoice.cards).toMatchObject({ owner: [{ text: 'Koffi M.' }, { text: '2290161' }] });
});

it('names a vehicle whose model is a number', () => {
  expect(rentalOf({}, { model: 208 }).rows[0]![0]).toBe('VOITURE Toyota (model: 208)');
});

it.each<[string, () => Invoice]>([
  ['a driver', () => pickupInvoice(rideOf({ conducteur: null }))],
  ['a date that can be read', () => pickupInvoice(rideOf({ dateCreation: '' }))],
  ['an e-mail address', () => rideInvoice(userOf({ email: null }), rideOf())],
  ['its rounding', () => bookingOf({}, { arrondi: null })],
  ['the name of the meeting point', () => bookingOf({}, { pointDeRencontre: {} })],
  ['knowing where the vehicle went', () => rentalOf({ horsPerimetre: null })],
  ['the owner’s last name', () => rentalOf({}, { user: { lastname: '' } })],
  ['prixJournalier', () => rentalOf({}, { prixJournalier: null })],
])('there is no invoice without %s', (what, make) => {
  expect(make).toThrow(`No invoice without ${what}`);
});

it('there is no invoice with a commission in fractions of a franc', () => {
  expect(() => rentalOf({}, { prixJournalier: 23000.5 })).toThrow('fractions');
});

it('prints the nearest letter for one that the fonts lack', () => {
  expect(latin('Ɖɔnɛ́ \u200fKʊ̀ǝtɩ à l’École\u202f: 5\xa0€ ŋ 你')).toBe('Done Kueti à l’École\xa0: 5\xa0€ n ?');
});

it('repeats heading and issuer on every page', () => {
  const rows = Array.from({ length: 30 }, (_, index) => [`Ligne ${index}`, '_', '_', '1 fcfa']);
  const texts = textsOf(new Uint8Array(drawInvoice({ ...pickupInvoice(rideOf()), rows })));
  const count = (text: string) => texts.filter(drawn => drawn === text).length;
  expect([count('Prix unitaire'), count('KAVINDO'), count('Ligne 29'), count('Total TTC')]).toEqual([2, 2, 1, 1]);
});

it('gives two invoices of the same moment two files', async () => {
  const [first, second] = await Promise.all([rideOf(), rideOf()].map(PdfInvoiceApiClick.generate));
  expect(first!.name).toMatch(/^Facture_\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}(\d{3})?\.pdf$/);
  expect(first!.name).not.toBe(second!.name);
});

let at: ReturnType<typeof startBackEnd>;
beforeEach(async () => {
  at = startBackEnd();
  initHttpClient((await at.signIn()).user.tokenSalt);
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => at.fetch(new Request(address, init)));
});

/** What the platform has received for a finished ride. */
async function received(send: (ride: DemandeCourse) => Promise<unknown>, more = {}) {
  const ride = [...at.world.rides.all.values()].find(({ status }) => status === 'TERMINEE')!;
  await send(rideOf({ id: ride.id, ...more }));
  return ride.invoices.map(code => textsOf(at.world.files.open(code).bytes));
}

it('sends the invoice of an ended ride', async () => {
  const [texts] = await received(sendRideInvoice);
  expect(texts).toEqual(
    expect.arrayContaining([expect.stringMatching(/^FACTURE Nº #\d+-37-1025$/), '1182.0 fcfa', '1500 fcfa']),
  );
  expect(await received(sendPickupInvoice, { passager: null })).toHaveLength(2);
});

it('lets the ride end in peace when there is no invoice or no network, and knows which of them can change', async () => {
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  const settled: boolean[] = [];
  const send = async (ride: DemandeCourse) => settled.push(await sendRideInvoice(ride));
  expect(await received(send, { passager: { ...ayaba, email: null } })).toEqual([]);
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  expect(await received(send)).toEqual([]);
  vi.stubGlobal('fetch', async () => new Response(null, { status: 429 }));
  expect(await received(send)).toEqual([]);
  expect(settled).toEqual([true, false, false]);
  expect(warned.mock.calls.join()).not.toMatch(/0161|exemple/);
});
