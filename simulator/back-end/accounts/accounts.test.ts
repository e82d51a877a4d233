/*
 * Drives the simulated back end through its HTTP routes and checks sign-in, the life of an
 * account, password codes, the wallet and the reset. Each test gets a fresh back end from
 * `beforeEach`, so a test may change accounts or the clock without affecting the next one.
 * Requests go through `at.call` without a session, or through the `call` that `at.signIn` returns
 * with one. Where no route can cause an event, such as a review or a card payment, the test acts
 * on `at.world` directly and then reads the result back through a route.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Transaction } from '../../../src/records/money';
import { startBackEnd } from '../testing';
import { draw } from '../files/pictures';

let at: ReturnType<typeof startBackEnd>;
beforeEach(() => {
  at = startBackEnd();
});
/**
 * Builds the part of the `/me/zuri` reply that tests compare; `photos` holds three states parted
 * by spaces, in the order profile, identity card, vehicle.
 */
const zuri = (profil: boolean, preference: boolean, vehicule: boolean, photos: string) => {
  const [photo_profil, photo_cni, photo_automoto] = photos.split(' ');
  return { profil, preference, vehicule, photo_profil, photo_cni, photo_automoto };
};

describe('signing in', () => {
  // The first number ends in a space on purpose, and the second carries its dialling code inside
  // the username; both must find the same account.
  test.each([
    ['with the number and its code', { username: '0161000001 ', indicatifTel: '+229', password: 'demo1234' }, 200],
    ['with both in one text', { username: '+2290161000001', password: 'demo1234' }, 200],
    ['with a wrong password', { username: '0161000001', indicatifTel: '+229', password: 'demo' }, 400],
    ['with an unknown number', { username: '0161999999', indicatifTel: '+229', password: 'demo1234' }, 404],
  ])('%s', async (_, form, status) => {
    const reply = await at.call('POST', '/auth/login/zentaxi', form);
    expect(reply).toMatchObject({
      status,
      body: status === 200 ? { firstname: 'Koffi' } : { message: expect.any(String) },
    });
  });

  test('a session lasts until it is ended, also over a restart, and other calls are refused', async () => {
    const { user, call } = await at.signIn();
    // The second back end never issued this token. It accepts it because the signature depends
    // only on the token's text and a fixed key, and the same account has the same id there.
    expect(await startBackEnd().call('GET', '/me', undefined, user.tokenSalt)).toMatchObject({ status: 200 });
    at.world.sessions.end(user.id, 498);
    expect(await call('GET', '/me')).toEqual({ status: 498, body: { message: expect.any(String) } });
    expect(await (await at.signIn()).call('GET', '/me')).toMatchObject({ status: 200 });
    // The last token names a real account whose earlier sessions were ended with 498. It must
    // still get 401, because the signature is checked before the end of the session.
    for (const token of ['', 'x', `${user.id}.1.x`]) {
      expect(await at.call('GET', '/me/avatar', undefined, token)).toMatchObject({
        status: 401,
        body: { message: expect.any(String) },
      });
    }
    expect(await at.call('GET', '/nowhere')).toEqual({
      status: 404,
      body: { message: 'Adresse inconnue : GET /nowhere' },
    });
  });
});

describe('an account', () => {
  test.each([
    ['0161000001', zuri(true, true, true, 'valide valide valide')],
    ['0161000002', zuri(false, false, false, 'inexistant inexistant inexistant')],
    ['0161000003', zuri(true, true, true, 'valide rejetee valide')],
  ])('%s starts in its own state', async (phone, state) => {
    expect((await (await at.signIn(phone)).call('GET', '/me/zuri')).body).toMatchObject(state);
  });

  test('is completed step by step', async () => {
    const form = {
      firstname: 'Ali',
      lastname: 'Bio',
      email: 'ali@exemple.bj',
      tel: '0169000001',
      indicatifTel: '+229',
      password: 'azerty',
    };
    await at.call('POST', '/auth/register/vtc', form);
    // Only the email differs from the first form, so the 409 can come only from the phone number.
    expect(await at.call('POST', '/auth/register/vtc', { ...form, email: 'b@exemple.bj' })).toMatchObject({
      status: 409,
    });
    const { user, call } = await at.signIn('0169000001', 'azerty');
    const state = async () => (await call('GET', '/me/zuri')).body;
    expect(await state()).toMatchObject(zuri(false, false, false, 'inexistant inexistant inexistant'));

    expect(await call('GET', '/preferences')).toMatchObject({ status: 404 });
    const answers =
      'userType genre enjoyMusicInCar discussInCar smokeInCar eatInCar acceptPeopleDisabilities tolerateStops';
    // The route asks only for a non-empty text under each key, so one answer can serve for all
    // eight, even for `userType` and `genre`.
    await call('PUT', '/preferences', Object.fromEntries(answers.split(' ').map(key => [key, 'ALWAYS'])));
    const texts = 'birthday profession adresse workPlaceName personneUrgence contactUrgence indicatifContactTel';
    await call('PUT', `/users/${user.id}`, Object.fromEntries(texts.split(' ').map(key => [key, '2000-01-01'])));
    // Having no vehicle is answered with an empty object, unlike preferences, which give 404 until
    // they are filled in.
    expect((await call('GET', '/auto_moto_vtc')).body).toEqual({});
    const vehicle =
      'autoMotoName autoMotoImmatriculation autoMotoModel autoMotoCouleur autoMotoNumeroCarteGrise autoMotoMotorisation';
    // The first vehicle added also becomes the one driven, which is why the next read finds it
    // without a call to `/choose-vehicule/vtc`. The form names no class, yet the record must say
    // ZEM.
    await call('POST', '/auto_moto/vtc', {
      ...Object.fromEntries(vehicle.split(' ').map(key => [key, 'X1'])),
      autoMotoAnneeMiseEnCirculation: 2020,
      aClimatisation: false,
      nombreSieges: 2,
    });
    expect((await call('GET', '/auto_moto_vtc')).body).toMatchObject({ type: 'ZEM', isVTC: true });

    const bytes = draw('face', 0);
    // Each route reads its photo from a form part with its own name, so path and part must stay
    // paired.
    for (const [path, part] of [
      ['/me/avatar', 'avatar'],
      ['/me/cni', 'cni'],
      ['/auto_moto/add_picture', 'file'],
    ] as const) {
      const sent = new FormData();
      sent.append(part, new Blob([bytes]), 'photo.jpg');
      expect(await call('POST', path, sent)).toEqual({ status: 200, body: { Done: true } });
    }
    expect(await state()).toMatchObject(
      zuri(true, true, true, 'attente_validation attente_validation attente_validation'),
    );
    at.world.vehicles.reviewPhoto(user.id, 'cni', 'valide');
    expect((await call('GET', '/me')).body.user).toMatchObject({ cniVerified: true, pictureVerified: false });

    // `at.fetch` gives the whole response, whose header and bytes are needed here. The photo was
    // sent as `photo.jpg` but must come back as PNG, so the file's name doesn't decide the type.
    const photo = await at.fetch(
      new Request('http://localhost/api/me/cni', { headers: { Authorization: `Bearer ${user.tokenSalt}` } }),
    );
    expect(photo.headers.get('Content-Type')).toBe('image/png');
    expect(new Uint8Array(await photo.arrayBuffer())).toEqual(bytes);

    await call('POST', '/user/delete');
    expect(await call('GET', '/me')).toMatchObject({ status: 401 });
    expect(
      await at.call('POST', '/auth/login/zentaxi', {
        username: '0169000001',
        indicatifTel: '+229',
        password: 'azerty',
      }),
    ).toMatchObject({ status: 404 });
  });

  test('gets a new password with a code that was sent', async () => {
    const who = { telephone: '0161000001', indicatif: '+229' };
    const send = async (path: string, more = {}) => (await at.call('POST', path, { ...who, ...more })).status;
    const restore = () => send('/auth/password-restore', { newPassword: 'nouveau' });
    expect(await restore()).toBe(400);
    // The elements are awaited one after the other, so the second request falls within the 30
    // second pause and gets 429.
    expect([
      await send('/password-forgotten', { mode: 'sms' }),
      await send('/password-forgotten', { mode: 'sms' }),
    ]).toEqual([200, 429]);
    expect(at.codes[0]).toMatch(/^\d{5}$/);
    // Codes are drawn from 10000 upwards, so this one is wrong whatever was sent.
    expect(await send('/verify-code', { code: '00000' })).toBe(400);
    // 301 seconds is just past the five minutes that a code lives, and also past the pause, so a
    // new code can be requested next.
    at.clock.now += 301_000;
    expect(await send('/verify-code', { code: at.codes[0] })).toBe(400);
    await send('/password-forgotten', { mode: 'whatsapp' });
    // The refused request sent nothing, so the second code that went out is at index 1.
    expect(await send('/verify-code', { code: at.codes[1] })).toBe(200);
    expect([await restore(), await restore()]).toEqual([200, 400]);
    expect((await at.signIn('0161000001', 'nouveau')).user.firstname).toBe('Koffi');
  });
});

test('the balance is the sum of the wallet’s lines, and a payment counts once', async () => {
  const { call } = await at.signIn();
  // Each read also checks the invariant: paid lines coming in, minus paid lines going out, must
  // equal `solde`. Lines in another state don't count.
  const read = async () => {
    const { wallet, transactions } = (await call('GET', '/wallet-new')).body;
    const lines = transactions.map(Transaction.fromJson) as Transaction[];
    const paid = lines.filter(line => line.statut === 'PAYER');
    expect(wallet.solde).toBe(
      paid.reduce((sum, { sens, montant }) => sum + (sens === 'ENTREE' ? montant! : -montant!), 0),
    );
    return wallet.solde;
  };
  const before = await read();
  const { result } = (await call('POST', '/wallet/credit/stripe', { idWallet: 1, montant: 1000 })).body;
  expect(await read()).toBe(before);
  const end = { factureId: result.intent.id, idTransaction: result.id, statut: 'PAYER', idWallet: 1, montant: 1000 };
  // The client claims the payment is made before the card was charged, and the back end must not
  // take its word for it.
  expect(await call('POST', '/wallet/credit/stripe-update', end)).toMatchObject({ status: 409 });
  at.world.wallet.intents.pay(result.intent.client_secret, '4242 4242 4242 4242');
  // The same report is sent twice; the balance may rise by 1000 only once.
  for (let time = 0; time < 2; time++) await call('POST', '/wallet/credit/stripe-update', end);
  expect(await read()).toBe(before + 1000);
  // The balance is now `before + 1000`, yet a transfer that would leave just 50 is refused.
  expect(await call('POST', '/wallet/demande-virement', { montant: before + 950 })).toMatchObject({ status: 409 });
  // This request is accepted but not yet paid, so the balance stays where it was.
  await call('POST', '/wallet/demande-virement', { montant: 500 });
  expect(await read()).toBe(before + 1000);
});

test('a reset brings everything back', async () => {
  const { user, call } = await at.signIn();
  await call('PUT', '/zuri/update-rayon', { rayon: 9 });
  // The newest account is a passenger, since `seedPeople` adds passengers after the drivers. The
  // offer goes to the signed-in driver so that there is a notification for the reset to remove.
  at.world.offers.request(
    [...at.world.accounts.all.keys()].at(-1)!,
    { nom: 'A', lat: 6.3, lng: 2.4 },
    { nom: 'B', lat: 6.4, lng: 2.4 },
    { drivers: [user.id] },
  );
  at.reset();
  // The old token still works after the reset, because it rests on the account's id and the
  // signature and not on a stored session.
  expect((await call('GET', '/check-if-online')).body).toMatchObject({ online: false, rayon: 5 });
  expect(at.documents.find('notificationstaxi', [['secondTypeNotif', '==', 'nouvelle_course']])).toEqual([]);
});
