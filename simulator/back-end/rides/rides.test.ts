/*
 * Runs the ride features from end to end: the signed-in driver acts through HTTP calls, while the
 * passenger's side and rival drivers act directly on the world. Each test gets a fresh back end
 * and moves its clock by hand, so waiting, pauses and expiry take no real time. Results are read
 * back through the routes, the stored notification documents and the pushes. A normal ride has to
 * be accepted, announced as arrived, started and finished in that order, and the tests check both
 * that path and what happens when calls repeat or come too early.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { startBackEnd } from '../testing';
import { PLACES } from '../places';
import type { RideOptions } from './ride';

const MINUTE = 60_000;
let at: ReturnType<typeof startBackEnd>;
let koffi: Awaited<ReturnType<typeof at.signIn>>;

// The driver has to be online before a ride is requested, because offline drivers get no offer.
beforeEach(async () => {
  at = startBackEnd();
  koffi = await at.signIn();
  await koffi.call('PUT', '/change-online-status', { online: true });
});

/**
 * Passengers do not sign in here; the first passenger account found stands for whoever orders.
 */
const passenger = () => [...at.world.accounts.all.values()].find(account => account.role === 'passenger')!.id;
/** From the market to the stadium, 6.5 km by road. */
const request = (options?: RideOptions) => at.world.offers.request(passenger(), PLACES[1]!, PLACES[4]!, options);
/**
 * Moves the clock and does nothing else, so effects of time are looked at after a following call.
 */
const wait = (minutes: number) => (at.clock.now += minutes * MINUTE);
const current = async () => (await koffi.call('GET', '/conducteur/course-encours?conducteur=1')).body;
const balance = async () => (await koffi.call('GET', '/wallet-new')).body.wallet.solde;
/**
 * Finds the offer notices of all rides in the test, not those of one ride.
 */
const offers = () => at.documents.find('notificationstaxi', [['secondTypeNotif', '==', 'nouvelle_course']]);

/** Drives a ride by the app's own calls; the waiting, the drive and a pause on the way in minutes. */
async function drive(options: RideOptions, waiting: number, driving: number, pausing = 0) {
  // The ride itself says whether it is hourly, and that picks the method and path for starting and
  // finishing.
  const { id, hourly } = request(options);
  const send = async (method: string, path: string, more = {}) => {
    const reply = await koffi.call(method, path, { courseId: id, ...more });
    // Checking each reply here makes a refused step fail at once, instead of showing up later as a
    // wrong price.
    expect(reply).toMatchObject({ status: 200 });
    return reply.body;
  };
  await send('PUT', '/action-course', { accepted: true });
  await send('PUT', '/debut-attente');
  wait(waiting);
  await send(hourly ? 'POST' : 'PUT', hourly ? '/taxi-horraire/demarrer-course' : '/demarrer-course');
  // Zero minutes skips the pause calls altogether, so no empty pause is recorded.
  if (pausing) {
    await send('PUT', '/driver/marquer-pause');
    wait(pausing);
    await send('POST', '/end-pause');
  }
  wait(driving);
  return send(hourly ? 'POST' : 'PUT', hourly ? '/taxi-horraire/terminer-course' : '/terminer-course', {
    onWallet: true,
  });
}

// The gain is the driver's share minus the cash he already holds. In cash, 427 - 525 = -98; from
// the wallet he gets the full 427; with a reduction he collected 325, so 427 - 325 = 102. Four
// minutes of waiting and three of pause add 7 x 25 = 175 to 525, which gives 700.
describe('a ride from its offer to its invoice', () => {
  // Total, what the passenger pays, the driver's share, and what the wallet gains or loses.
  test.each([
    ['cash', {}, [0, 20, 0], [525, 525, 427, -98]],
    ['from the wallet', { cash: false }, [0, 20, 0], [525, 525, 427, 427]],
    ['waiting and a pause', {}, [4, 20, 3], [700, 700, 577, -123]],
    ['with a reduction', { reduction: 200 }, [0, 20, 0], [525, 325, 427, 102]],
    ['with a toll', { tolls: 500 }, [0, 20, 0], [1025, 1025, 927, -98]],
    ['by the hour', { hourly: true }, [0, 80, 0], [2275, 2275, 1923, -352]],
  ] as const)('%s', async (_, options, [waiting, driving, pausing], [total, paid, share, gain]) => {
    // Measuring the change keeps the expected gain independent of what the wallet held at the
    // start.
    const before = await balance();
    const ride = await drive(options, waiting, driving, pausing);
    expect(ride).toMatchObject({ statut: 'TERMINEE', prixFinal: total, prixPromo: paid, prixConducteur: share });
    expect((await balance()) - before).toBe(gain);

    const { body: bill } = await koffi.call('GET', `/facturation-course?courseId=${ride.id}`);
    // Approach, waiting and pauses are summed first, then the other lines of the bill; together
    // they must give the full price. A reduction is not among them: it lowers what the passenger
    // pays, not the total.
    const parts = [bill.hlp, bill.attente, bill.pauses].reduce((sum, part) => sum + part.cout, 0);
    expect(parts + bill.cout_sur_distance + bill.cout_sur_temps + bill.assurance + bill.montant_peages).toBe(total);
    // The bill and the ride record split the deductions differently, yet both must leave the same
    // share for the driver.
    expect(total - bill.assurance - bill.commission_client - bill.commission_conducteur).toBe(share);
    expect(total - ride.assurance - ride.commission - ride.tva).toBe(share);
    expect(await current()).toBeUndefined();
    // The date must be the day on which the test clock stands, and the ride just finished is
    // expected first in the list.
    const { body: day } = await koffi.call('GET', '/historique-course/c/by-date?date=2026-03-11');
    expect(day[0].id).toBe(ride.id);
  });

  test('every reading shows where the ride stands', async () => {
    const ride = request();
    await koffi.call('PUT', '/action-course', { courseId: ride.id, accepted: true });
    expect(await current()).toMatchObject({
      statut: 'ACCEPTEE',
      debutAttente: null,
      conducteur: { firstname: 'Koffi' },
    });
    await koffi.call('PUT', '/debut-attente', { courseId: ride.id });
    wait(2);
    // Two minutes are 120 seconds and cost 50, so waiting runs at 25 a minute while it is still
    // going on.
    expect(await current()).toMatchObject({ duree_attente: 120, prix_attente: 50 });
    await koffi.call('PUT', '/demarrer-course', { courseId: ride.id });
    // The request comes from the passenger's side, hence the direct call. It only raises a flag:
    // the ride stays ENCOURS until the driver agrees.
    at.world.driving.requestPause(ride.id);
    expect(await current()).toMatchObject({ statut: 'ENCOURS', pauseRequested: true });
    await koffi.call('POST', '/action-on-pause-request', { courseId: ride.id, accepted: true });
    wait(1);
    // A pause that has not ended is already counted up to the present: one minute gives 60 seconds
    // and 25, with end still null.
    expect(await current()).toMatchObject({
      statut: 'PAUSE',
      pauseRequested: false,
      temps_pauses: 60,
      pauses: [{ end: null, montant: 25 }],
    });
  });

  test('a call that is repeated counts once, and one out of order says why', async () => {
    const { id: courseId } = request();
    await koffi.call('PUT', '/action-course', { courseId, accepted: true });
    // The second acceptance finds the offer already "accepted" and returns without a refusal.
    expect(await koffi.call('PUT', '/action-course', { courseId, accepted: true })).toMatchObject({ status: 200 });
    // Starting before the arrival is announced is a conflict, and the message has to name the
    // missing step.
    const early = await koffi.call('PUT', '/demarrer-course', { courseId });
    expect(early).toEqual({ status: 409, body: { message: expect.stringContaining('arrivée') } });
    for (const path of ['/debut-attente', '/demarrer-course']) await koffi.call('PUT', path, { courseId });
    const before = await balance();
    // The calls are awaited one after the other, so the second one meets a ride that is already
    // finished.
    const [first, second] = [
      await koffi.call('PUT', '/terminer-course', { courseId }),
      await koffi.call('PUT', '/terminer-course', { courseId }),
    ];
    expect(second).toEqual(first);
    // The ride is paid in cash, so the wallet falls by the price and rises by the share, once and
    // not twice.
    expect(await balance()).toBe(before - first.body.prixFinal + first.body.prixConducteur);
  });
});

describe('an offer', () => {
  const pending = async (id: number) =>
    (await koffi.call('GET', `/status-demande-course?conducteur=1&course=${id}`)).body.pending;

  // The app can get the offer by two ways, and the shared id is what ties the push to its
  // document.
  test('reaches the driver as a document and as a push with the same id', () => {
    const ride = request({ cash: false });
    const [document] = offers();
    expect(document!.data).toMatchObject({
      receiver: koffi.user.id,
      seen: false,
      data: { courseId: ride.id, latDepart: 6.3716 },
    });
    const { type_alert, data } = at.pushes.at(-1)!.data;
    expect(type_alert).toBe('notifcation');
    // The payload inside the push is a JSON string, so it has to be parsed before it can be
    // compared.
    expect(JSON.parse(data)).toMatchObject({
      secondTypeNotif: 'nouvelle_course',
      data: { docId: document!.id, courseInfo: { id: ride.id } },
    });
  });

  // After a decline the ride stays in ATTENTE, because one driver's refusal does not end it. The
  // faster driver leaves it ACCEPTEE, but under another driver.
  test.each([
    ['nobody answers for 25 seconds', () => (at.clock.now += 25_000), 'EXPIREE'],
    ['the passenger gives up', (id: number) => at.world.offers.withdraw(id), 'EXPIREE'],
    [
      'another driver is faster',
      (id: number) => at.world.offers.take(id, at.world.accounts.findByPhone('229', '0161000004')!.id),
      'ACCEPTEE',
    ],
    [
      'the driver declines',
      (courseId: number) => koffi.call('PUT', '/action-course', { courseId, accepted: false }),
      'ATTENTE',
    ],
  ])('is over when %s', async (_, happen, statut) => {
    const { id } = request();
    // Seeing the offer open first gives the later "false" its meaning.
    expect(await pending(id)).toBe(true);
    await happen(id);
    expect(await pending(id)).toBe(false);
    expect(offers()[0]!.data.seen).toBe(true);
    // The driver may read the ride although he did not get it, since having been asked is enough.
    expect((await koffi.call('GET', `/one-course?courseId=${id}`)).body.statut).toBe(statut);
    // A late acceptance must fail in each of these cases, including after the driver's own
    // decline, and must not give him a current ride.
    expect(await koffi.call('PUT', '/action-course', { courseId: id, accepted: true })).toMatchObject({ status: 409 });
    expect(await current()).toBeUndefined();
  });

  // The first position lies outside the driver's radius and the second close to the start. The
  // empty lists also show that no other account qualifies, so the single offer is his.
  test('goes to drivers who are online, free and near enough', async () => {
    await koffi.call('POST', '/update-position/without-token', { lieu: { latitude: 6.4969, longitude: 2.6289 } });
    expect(request().offers).toEqual([]);
    await koffi.call('POST', '/update-position/without-token', { lieu: { latitude: 6.37, longitude: 2.43 } });
    expect(request().offers).toHaveLength(1);
    await koffi.call('PUT', '/change-online-status', { online: false });
    expect(request().offers).toEqual([]);
  });
});

test('the fourth cancellation of a day costs a penalty', async () => {
  const before = await balance();
  // Cancelling frees the driver, which is why the next request reaches him again. Three
  // cancellations are free; the fourth takes 100 from the wallet and leaves none remaining.
  for (let count = 1; count <= 4; count++) {
    const { id: courseId } = request();
    await koffi.call('PUT', '/action-course', { courseId, accepted: true });
    await koffi.call('PUT', '/driver/annuler-course', { courseId, motifAnnulation: 'Crevaison' });
  }
  const { body } = await koffi.call('GET', '/get-if-penalite');
  expect(body).toEqual({ penalite_appliquee: true, annulations_restantes: 0 });
  expect(await balance()).toBe(before - 100);
});

test('a planned ride waits in the list, is called to mind and becomes the current one', async () => {
  const { id: courseId } = request({ plannedFor: at.clock.now + 60 * MINUTE });
  await koffi.call('PUT', '/action-course', { courseId, accepted: true });
  // Accepted is not yet current: until the driver sets off, the ride is found in the planned list
  // only.
  expect(await current()).toBeUndefined();
  const planned = async () =>
    (await koffi.call('GET', '/zuri/courses-incomming')).body.map((ride: { id: number }) => ride.id);
  expect(await planned()).toContain(courseId);
  const reminders = () => at.documents.find('notificationstaxi', [['secondTypeNotif', '==', 'course_planifiee']]);
  expect(reminders()).toEqual([]);
  // Of the 60 minutes, 29 are left now, which is under the 30 minute limit for reminders.
  wait(31);
  // The result is not used; the call is there so that the back end handles the time that has
  // passed before the documents are read.
  await current();
  expect(reminders()[0]!.data.data).toMatchObject({ done: false, course: { id: courseId } });
  // Setting off does three things that are checked below: it marks the reminder as done, makes the
  // ride current and takes it off the planned list.
  await koffi.call('PUT', '/aller-course-planifier', { courseId });
  expect(reminders()[0]!.data.data).toMatchObject({ done: true });
  expect(await current()).toMatchObject({ id: courseId, planifier: true });
  expect(await planned()).not.toContain(courseId);
});

describe('a street pickup', () => {
  // The start has no name, so it gets that of the nearest place; a null destination makes the
  // start the destination until the ride is finished.
  const form = {
    lieuDepart: { latitude: 6.3725, longitude: 2.4061 },
    lieuArrive: null,
    indicatifTel: '+229',
    tel: '01 62',
    type: 'ZEM',
    codeParrain: '',
  };

  test('is priced by the way that was driven', async () => {
    const { body: ride } = await koffi.call('POST', '/initiate-course/without-demande', form);
    expect(ride).toMatchObject({
      statut: 'ENCOURS',
      passager: null,
      tel: '01 62',
      lieuDepart: 'Place de l’Étoile Rouge, Cotonou',
    });
    wait(5);
    // A loop: two kilometres north and back.
    await koffi.call('POST', '/update-position/without-token', { lieu: { latitude: 6.3905, longitude: 2.4061 } });
    // The ride ends where it began, so only the trace can give a distance: 0.018 degrees of
    // latitude is about 2 km, and there and back makes 4. The finish adds the third point of the
    // line.
    const { body: ended } = await koffi.call('PUT', '/finish-course/without-demande', {
      courseId: ride.id,
      lieuArrive: form.lieuDepart,
    });
    expect(ended).toMatchObject({
      statut: 'TERMINEE',
      distance: 4,
      prixFinal: 375,
      ligne: [{ lat: 6.3725 }, { lat: 6.3905 }, { lat: 6.3725 }],
    });
  });

  // A sign other than zero means that the wallet is emptied first. The phone number is a blank,
  // which counts as missing after trimming.
  test.each([
    ['an empty wallet', 402, {}, -1],
    ['an unknown sponsor', 400, { codeParrain: 'XYZ' }, 0],
    ['no phone number', 400, { tel: ' ' }, 0],
  ])('is refused with %s', async (_, status, more, sign) => {
    const driver = at.world.accounts.get(koffi.user.id);
    // Booking out the whole balance leaves zero, which is below the minimum needed to start a
    // pickup.
    if (sign) at.world.wallet.book(driver, { amount: await balance(), incoming: false, title: 'Retrait', way: 'TEST' });
    const reply = await koffi.call('POST', '/initiate-course/without-demande', { ...form, ...more });
    expect(reply).toEqual({ status, body: { message: expect.any(String) } });
    expect(await current()).toBeUndefined();
  });
});
