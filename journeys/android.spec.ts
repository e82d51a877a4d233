// The Android package without Android: its own code runs on Java, beside the page that it loads.
import { statSync } from 'node:fs';
import { join } from 'node:path';
import type { BrowserContext, Page } from '@playwright/test';
import { startPhone, unpackAndroidPackage } from '../android/test/phone';
import type { Phone } from '../android/test/phone';
import { buildAndroidPackage, prepareAndroidProject } from '../scripts/android-package.mjs';
import { hasAndroidTools, tools } from '../scripts/android-tools.mjs';
import { signIn } from './driver';
import { bodies, button, role, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { countRinging, ringing } from './ringing';
import { pass, read } from './time';

const [POSITION, POSITION_ALWAYS, NOTIFICATIONS, MICROPHONE] = [
  'ACCESS_FINE_LOCATION',
  'ACCESS_BACKGROUND_LOCATION',
  'POST_NOTIFICATIONS',
  'RECORD_AUDIO',
].map(name => `android.permission.${name}`) as [string, string, string, string];
// A page that a test answers for counts as one from far away.
test.use({ permissions: ['local-network-access'] });

const here = { latitude: 6.37, longitude: 2.41 };
const there = { latitude: 6.38, longitude: 2.42 };

/** What the page asks for comes from the package, as in its web view; the rest comes from the simulator. */
async function loadFrom(phone: () => Phone, context: BrowserContext): Promise<void> {
  const isOurs = ({ pathname }: URL) => !/^\/(api|simulator|socket\.io|google\.)/.test(pathname);
  await context.route(isOurs, async (route, request) => {
    const isWorker = request.serviceWorker() !== null;
    const isPage = !isWorker && request.isNavigationRequest();
    const answer = await phone().happen('request', {
      address: request.url(),
      method: request.method(),
      isPage,
      isWorker,
    });
    if (!answer) return route.continue();
    let body = Buffer.from(answer.data, 'base64');
    // The simulator marks its pages, and its document database has names of its own.
    if (isPage) body = Buffer.from(body.toString().replace('<html', '<html data-simulator="on"'));
    const policy = answer.headers['Content-Security-Policy'].replace("connect-src 'self'", '$& http://*.localhost:*');
    const headers = { ...answer.headers, 'Content-Security-Policy': policy, 'Content-Type': answer.type };
    return route.fulfill({ body, headers });
  });
}

/** Calls of the page that the package did not take. */
const misunderstood: string[] = [];

/** The page's side of the web view. */
async function connect(phone: Phone, page: Page, isVisible: boolean): Promise<void> {
  await page.exposeFunction('askForPort', (mark: string) => phone.happen('door', { mark }));
  await page.exposeFunction('tellPackage', (text: string) => phone.happen('message', { text }));
  await page.addInitScript(hasWindow => {
    const isVisible = hasWindow && window.name !== 'swiped away';
    const { askForPort, tellPackage } = globalThis as never as Record<string, (text: string) => void>;
    // Without a window nothing is drawn.
    const draw = globalThis.requestAnimationFrame;
    const undrawn: FrameRequestCallback[] = [];
    if (!isVisible) globalThis.requestAnimationFrame = call => undrawn.push(call);
    let port: MessagePort;
    const fromPackage = {
      port(mark: string) {
        const { port1, port2 } = new MessageChannel();
        port = port1;
        port.onmessage = ({ data }) => tellPackage!(data);
        dispatchEvent(new MessageEvent('message', { data: mark, ports: [port2] }));
      },
      message(text: string) {
        port.postMessage(text);
        if (!text.includes('"visible","value":true')) return;
        globalThis.requestAnimationFrame = draw;
        for (const call of undrawn.splice(0)) draw(call);
      },
    };
    const androidPackage = { open: (mark: string) => (askForPort!(mark), isVisible) };
    Object.assign(globalThis, { androidPackage, fromPackage });
  }, isVisible);
  hear(phone, page);
}

/** What the package says from now on is for this page. */
function hear(phone: Phone, page: Page): void {
  for (const name of ['port', 'message'] as const) {
    phone.on(name, text => {
      const tell = ([name, text]: string[]) => (globalThis as never as any).fromPackage[name!](text);
      // It may just be closing.
      page.evaluate(tell, [name, text]).catch(() => undefined);
    });
  }
  phone.on('load', address => void page.goto(address));
  phone.on('closed', () => void page.close());
  phone.on('log', line => misunderstood.push(line));
}

const allow = async (phone: Phone, ...names: string[]) => {
  for (const name of names) await phone.happen('allow', { name });
};

/** A driver opens the package on a phone where everything is allowed, but for windows over other apps. */
async function open(page: Page, context: BrowserContext, ...allowed: string[]): Promise<Phone> {
  await signIn(page, '/simulator/log');
  const phone = startPhone(words);
  await loadFrom(() => phone, context);
  await connect(phone, page, true);
  await allow(phone, NOTIFICATIONS, MICROPHONE, POSITION, POSITION_ALWAYS, 'battery', ...allowed);
  await phone.happen('icon');
  return phone;
}

test.describe.configure({ mode: 'serial' });
let words: string[];
test.beforeAll(({ address }) => {
  test.skip(!hasAndroidTools(true), 'The tools for the Android package are not here.');
  const { origin } = new URL(address);
  const place = join(tools.cache, `tried-${test.info().workerIndex}`);
  prepareAndroidProject('.cache/app', origin, place);
  const apk = buildAndroidPackage(place);
  expect(statSync(apk).size).toBeLessThan(4_000_000);
  words = unpackAndroidPackage(apk, origin);
});

test('a driver works on with the app closed, is called to an offer, and works again after a restart of the phone', async ({
  page: first,
  context,
  simulator,
}) => {
  await countRinging(first);
  await signIn(first, '/simulator/log');

  let page = first;
  let phone = startPhone(words);
  const state = () => phone.happen('state');
  await loadFrom(() => phone, context);
  await connect(phone, page, true);
  await allow(phone, NOTIFICATIONS, MICROPHONE, 'overlay', 'battery');
  await phone.happen('icon');

  // The gate asks for the position in two steps, as the phone wants it.
  await button(page, 'Accepter').tap();
  const asked: string[] = [];
  phone.on('asks', name => {
    asked.push(name);
    void phone.happen('answer', { yes: true });
  });
  await role(page, 'switch', /^Ma localisation/).tap();
  await expect.poll(() => asked).toEqual([POSITION, POSITION_ALWAYS]);

  await role(page, 'switch', 'En ligne').tap();
  const waiting = expect.stringMatching(/^Service de courses VTC: En attente de courses\.\.\. \d\d:\d\d:\d\d$/);
  await expect.poll(state).toMatchObject({ window: 'in front', isWorking: true, staysOn: true, notices: [waiting] });

  // Behind another app, and in the hand of a phone that is short of memory, the work goes on; a call is heard there, too.
  expect(await phone.happen('listen')).toBe(true);
  await phone.happen('home');
  expect(await state()).toMatchObject({ window: 'behind', isWorking: true, hears: true, goesOn: true });

  // What the phone has told of stays there until its driver looks, and what comes while the page begins anew is told, too.
  const notify = (text: string) => simulator.messages.notify({ kind: 'information', text });
  await notify('Il vente.');
  await expect.poll(async () => (await state()).notices).toContain('Kavindo: Il vente.');
  let reports = watchRequests(page, '/update-position');
  await page.evaluate(() => (window.name = 'swiped away'));
  // The phone ends the old page at once, the browser only with the first word of the new one.
  const anew = page.waitForEvent('framenavigated');
  await phone.happen('swiped away');
  await anew;
  await notify('Il pleut.');
  await expect.poll(state).toMatchObject({ window: 'none', isWorking: true, isLocating: true, goesOn: true });
  await phone.happen('move', here);
  await expect.poll(() => bodies(reports)).toContainEqual({ lieu: expect.objectContaining(here), type: 'workmanger' });
  await phone.happen('move', there);
  const later = async () => {
    await pass(page, 600);
    return bodies(reports);
  };
  await expect.poll(later).toContainEqual({ lieu: expect.objectContaining(there), type: 'MyTaskHandler' });

  await expect.poll(async () => (await state()).notices).toEqual([waiting, 'Kavindo: Il vente.', 'Kavindo: Il pleut.']);

  // The app comes to the front by itself, in its time, and rings on.
  await simulator.rides.request();
  await button(page, 'Accepter').waitFor();
  await phone.happen('a second later');
  await expect.poll(state).toMatchObject({ window: 'in front', notices: [waiting] });
  expect(await ringing(page)).toBe('1');
  await simulator.rides.cancel();
  await expect.poll(() => ringing(page)).toBe('0');

  // The phone restarts: nothing is left but what is stored. This one has no windows over other apps to allow.
  await page.close();
  await phone.stop();
  await simulator.passTime({ seconds: 60 });
  phone = startPhone(words);
  page = await context.newPage();
  reports = watchRequests(page, '/update-position');
  await connect(phone, page, false);
  await allow(phone, NOTIFICATIONS, MICROPHONE, POSITION, POSITION_ALWAYS, 'battery', 'little memory');
  await phone.happen('remember', { name: 'at work' });
  await phone.happen('boot');
  await expect.poll(state).toMatchObject({ window: 'none', isWorking: true, isLocating: true });
  await phone.happen('move', here);
  await expect.poll(() => bodies(reports)).toContainEqual({ lieu: expect.objectContaining(here), type: 'workmanger' });

  await simulator.rides.request();
  const call = expect.stringMatching(/^Nouvelle demande de course: /);
  await expect.poll(state).toMatchObject({ window: 'none', notices: [waiting, call] });
  await phone.happen('tap', { title: 'Nouvelle demande de course' });
  await expect(button(page, 'Accepter')).toBeVisible();
  await simulator.rides.cancel();

  // At home, the closed app costs nothing.
  await role(page, 'switch', 'En ligne').tap();
  await expect.poll(state).toMatchObject({ window: 'in front', isWorking: false, notices: [] });
  await phone.happen('home');
  expect(await state()).toMatchObject({ goesOn: false });

  // But now and then it looks for what is new, tells of it once, and closes again: beside the page that the phone has stopped,
  const look = async () => {
    const page = await context.newPage();
    const reports = watchRequests(page, '/');
    await connect(phone, page, false);
    const closed = page.waitForEvent('close');
    expect(await phone.happen('a quarter of an hour later')).toBe(true);
    await closed;
    expect(bodies(reports)).toEqual([]);
    return (await state()).notices;
  };
  const devtools = await context.newCDPSession(page);
  await devtools.send('Page.setWebLifecycleState', { state: 'frozen' });
  await notify('On veut louer votre moto.');
  const news = ['Kavindo: On veut louer votre moto.'];
  expect(await look()).toEqual(news);

  // which catches up once its driver comes back,
  await devtools.send('Page.setWebLifecycleState', { state: 'active' });
  hear(phone, page);
  const vehicle = page.waitForRequest('**/auto_moto_vtc');
  await phone.happen('icon');
  await vehicle;
  await phone.happen('home');

  // and with the app closed.
  const closed = page.waitForEvent('close');
  await phone.happen('swiped away');
  await closed;
  expect(await state()).toMatchObject({ isLocating: false });
  await notify('On veut louer votre voiture.');
  news.push('Kavindo: On veut louer votre voiture.');
  expect(await look()).toEqual(news);
  expect(await look()).toEqual(news);
  await phone.stop();
  expect(misunderstood).toEqual([]);
});

test('over the lock lies an offer, and nothing else: whoever accepts it unlocks the phone for the ride', async ({
  page,
  context,
  simulator,
}) => {
  const phone = await open(page, context, 'overlay');
  const state = () => phone.happen('state');
  await role(page, 'switch', 'En ligne').tap();
  await expect.poll(state).toMatchObject({ isWorking: true });

  const offered = async () => {
    await simulator.rides.request();
    await button(page, 'Accepter').waitFor();
    await phone.happen('a second later');
    await expect.poll(state).toMatchObject({ window: 'in front' });
    await page.touchscreen.tap(200, 40);
  };
  await phone.happen('lock');
  expect(await state()).toMatchObject({ window: 'behind' });
  // Nor does it tell there what somebody has to say to the driver.
  await simulator.messages.notify({ kind: 'information', text: 'On veut louer votre moto.' });
  const notices = ['Service de courses VTC: ', 'Kavindo: On veut louer'].map(text => expect.stringContaining(text));
  await expect.poll(state).toMatchObject({ notices, noticesOverLock: notices.slice(0, 1) });
  await offered();
  await button(page, 'Décliner').tap();
  await read(page, 'Demande de course rejetée');
  await expect.poll(state).toMatchObject({ window: 'behind' });

  const asked: string[] = [];
  phone.on('asks', what => asked.push(what));
  await offered();
  await button(page, 'Accepter').tap();
  await read(page, 'Demande de course acceptée');
  // The passenger knows of it, and whoever holds the phone sees no more than that.
  await expect.poll(() => asked).toEqual(['unlock']);
  await expect(button(page, 'Je suis là')).toHaveCount(0);
  await phone.happen('unlock', { yes: false });
  await expect.poll(state).toMatchObject({ window: 'behind' });
  await phone.happen('unlock', { yes: true });
  expect(await state()).toMatchObject({ window: 'in front' });
  await button(page, 'Je suis là').waitFor();
  await phone.stop();
});

test('a phone that bars windows over other apps says how to allow them, and lets its driver in all the same', async ({
  page,
  context,
}) => {
  const phone = await open(page, context);
  const visited: string[] = [];
  phone.on('outside', what => visited.push(what));
  await button(page, 'Accepter').tap();
  await role(page, 'switch', 'Affichage hors-application').tap();
  await expect.poll(() => visited).toEqual([expect.stringContaining('MANAGE_OVERLAY_PERMISSION')]);
  await phone.happen('return', { isDone: false });
  await text(page, /«\sAutoriser les paramètres restreints\s»/).waitFor();
  await button(page, 'Continuer sans').tap();
  await role(page, 'switch', 'En ligne').waitFor();
  await phone.stop();
});

test('two quick taps on a permission are one question, and one that was interrupted is no refusal', async () => {
  const phone = startPhone(words);
  const told: unknown[] = [];
  for (const deed of ['asks', 'outside'] as const) phone.on(deed, what => told.push(what));
  phone.on('message', text => {
    const { id, value } = JSON.parse(text);
    if (id) told.push(value);
  });
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });
  const ask = JSON.stringify({ id: 1, name: 'ask', value: 'microphone' });
  for (const taps of [2, 1]) {
    told.length = 0;
    for (let tap = 0; tap < taps; tap++) await phone.happen('message', { text: ask });
    await phone.happen('answer', {});
    expect(told).toEqual([MICROPHONE, ...Array.from({ length: taps }, () => 'prompt')]);
  }
  await phone.stop();
});

test('settings that the phone does not open hold up no other question', async () => {
  const phone = startPhone(words);
  const answers: unknown[] = [];
  phone.on('message', text => {
    const { id, value } = JSON.parse(text);
    if (id) answers.push(value);
  });
  await allow(phone, 'shut settings');
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });
  for (const value of ['battery', 'microphone']) {
    await phone.happen('message', { text: JSON.stringify({ id: 1, name: 'ask', value }) });
  }
  await phone.happen('answer', { yes: true });
  expect(answers).toEqual(['prompt', 'granted']);
  await phone.stop();
});

test('the phone opens a document, gives its secret to the driver alone, and lives with a page of another age', async () => {
  const phone = startPhone(words);
  const answers: unknown[] = [];
  phone.on('message', text => {
    const { id, value } = JSON.parse(text);
    if (id) answers.push(value);
  });
  const ask = (name: string, value?: unknown) =>
    phone.happen('message', { text: JSON.stringify({ id: 1, name, value }) });
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });
  await ask('hello');
  // Somebody else's page, in a frame of ours, cuts nobody off.
  await phone.happen('door', { mark: 'a frame' });

  await ask('document', { name: 'Facture n° 12.pdf', type: 'application/pdf', data: btoa('%PDF-1.7') });
  expect(await phone.happen('read', {})).toBe('%PDF-1.7');

  const checks = [
    { isNew: true, passes: true },
    { isNew: false, passes: true },
    { isNew: false, passes: false },
    { isNew: true, passes: true },
  ];
  answers.length = 0;
  for (const { isNew, passes } of checks) {
    await ask('check', isNew);
    await phone.happen('checked', { passes });
  }
  const [secret, same, refused, other] = answers;
  expect(secret).toMatch(/^[\w+/]{43}=$/);
  expect([same, refused]).toEqual([secret, undefined]);
  expect(other).not.toBe(secret);
  // Its code is known to others, too: without a finger or a face there is no such sign-in.
  answers.length = 0;
  await ask('hasLock');
  await phone.happen('no finger');
  await ask('hasLock');
  await ask('check', true);
  expect(answers).toEqual([true, false, undefined]);

  answers.length = 0;
  await ask('something newer', { with: 'more' });
  await ask('query', 'something newer');
  await ask('notify');
  expect(answers).toEqual([undefined, undefined, undefined]);
  await phone.stop();
});

test('a page of somebody else stands beside the app and never in its place, and opens other apps only after a touch', async () => {
  const phone = startPhone(words);
  const [loaded, opened]: string[][] = [[], []];
  phone.on('load', address => loaded!.push(address));
  phone.on('outside', what => opened!.push(what));
  const ask = (name: string, value: unknown) =>
    phone.happen('message', { text: JSON.stringify({ id: 1, name, value }) });
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });
  const bank = 'https://bank.example/';
  await phone.happen('pop-up', { address: bank });
  const other = async () => (await phone.happen('state')).otherPage;
  expect(await other()).toBe('in front');
  // An offer comes before it, and leaves it as it was.
  await ask('coverLock', true);
  expect(await other()).toBe('aside');
  await ask('coverLock', false);
  expect(await other()).toBe('in front');
  await phone.happen('back');
  expect(await phone.happen('state')).toMatchObject({ otherPage: 'none', window: 'in front', isClearOfBars: true });
  expect(loaded).toHaveLength(1);
  const request = { address: bank, method: 'POST', isPage: true, isWorker: false };
  expect(await phone.happen('request', request)).toMatchObject({ status: 204 });

  const links: [address: string, isPage: boolean, isTouched: boolean, stays: boolean, opens: boolean][] = [
    [bank, false, false, false, false],
    [bank, true, true, true, true],
    ['market://details', false, true, true, true],
    ['market://details', false, false, true, false],
    ['closed:door', false, true, true, false],
  ];
  for (const [address, isPage, isTouched, stays, opens] of links) {
    opened!.length = 0;
    expect(await phone.happen('link', { address, isPage, isTouched })).toBe(stays);
    expect(opened).toEqual(opens ? [`android.intent.action.VIEW ${address}`] : []);
  }
  await phone.stop();
});

test('the phone buzzes, rings, counts, calls, shares and shows a card over other apps as the page asks', async () => {
  const phone = startPhone(words);
  const deeds: string[] = [];
  for (const deed of ['does', 'outside', 'chosen'] as const) phone.on(deed, what => deeds.push(what));
  const ask = async (name: string, value?: unknown) => {
    deeds.length = 0;
    await phone.happen('message', { text: JSON.stringify({ id: 1, name, value }) });
    return deeds;
  };
  await allow(phone, 'overlay', 'android.permission.CALL_PHONE');
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });

  const abilities: [name: string, value: unknown, deed: string][] = [
    ['vibrate', [500, 1000], 'buzz [0, 500, 1000]'],
    ['loud', null, 'volume 15'],
    ['badge', 3, 'number 3'],
    ['share', 'Mon trajet', 'android.intent.action.SEND Mon trajet'],
    ['open', 'https://example.bj/', 'android.intent.action.VIEW https://example.bj/'],
    ['open', 'tel:+2290197000001', 'android.intent.action.CALL tel:+2290197000001'],
    // One that moves money is not dialled by itself.
    ['open', 'tel:*880*1%23', 'android.intent.action.VIEW tel:*880*1%23'],
  ];
  for (const [name, value, deed] of abilities) expect(await ask(name, value)).toEqual([deed]);

  await ask('bubble', ['Attente payante', '00 : 00 : 12']);
  await phone.happen('home');
  expect(await phone.happen('state')).toMatchObject({ overlay: 'Attente payante\n00 : 00 : 12' });
  await phone.happen('finger', { way: [60, 10, 90, 210] });
  expect(deeds).toEqual(['move to 80, 200']);
  expect(await phone.happen('state')).toMatchObject({ window: 'behind' });
  await phone.happen('finger', { way: [90, 210, 92, 211] });
  await phone.happen('a second later');
  expect(await phone.happen('state')).toMatchObject({ window: 'in front' });
  await ask('bubble');
  expect(await phone.happen('state')).toMatchObject({ overlay: null });

  deeds.length = 0;
  await phone.happen('choose', { byCamera: true });
  await phone.happen('write', { text: 'a photo' });
  await phone.happen('return', { isDone: true });
  const [camera, photo] = deeds;
  expect(camera).toContain('IMAGE_CAPTURE');
  expect(await phone.happen('read', { file: photo! })).toBe('a photo');
  deeds.length = 0;
  await phone.happen('choose', { byCamera: false });
  await phone.happen('return', { isDone: true, file: 'content://gallery/7' });
  await phone.happen('choose', { byCamera: true });
  await phone.happen('return', { isDone: false });
  expect(deeds).toEqual([expect.stringContaining('GET_CONTENT'), 'content://gallery/7', camera, 'none']);

  // A driver at work brings their photo home, also where the phone has taken the window behind the camera.
  await allow(phone, POSITION);
  await ask('work', { title: 'En attente de courses...', text: '' });
  await phone.happen('choose', { byCamera: true });
  await phone.happen('window taken');
  expect(await phone.happen('state')).toMatchObject({ window: 'none', isWorking: true });
  await phone.happen('icon');
  deeds.length = 0;
  await phone.happen('return', { isDone: true });
  expect(deeds).toEqual([expect.stringContaining('.jpg')]);
  await phone.stop();
});

test('the camera also opens on a phone that has no room for a folder', async () => {
  const phone = startPhone(words.map(word => word.replace(/^-Dcache=.*/, '-Dcache=/dev/null')));
  const deeds: string[] = [];
  for (const deed of ['outside', 'chosen'] as const) phone.on(deed, what => deeds.push(what));
  await phone.happen('icon');
  await phone.happen('choose', { byCamera: true });
  await phone.happen('return', { isDone: false });
  expect(deeds).toEqual([expect.stringContaining('IMAGE_CAPTURE'), 'none']);
  await phone.stop();
});

test('a page whose memory the phone has taken begins anew, and hears no answer to another one', async () => {
  const phone = startPhone(words);
  const told: { id?: number; value?: unknown }[] = [];
  phone.on('message', text => told.push(JSON.parse(text)));
  const ask = (id: number, name: string, value?: unknown) =>
    phone.happen('message', { text: JSON.stringify({ id, name, value }) });
  const open = async () => {
    await phone.happen('door', { mark: 'a page' });
    await ask(0, 'hello');
  };
  await phone.happen('icon');
  await open();
  // One that cannot live at all does not come back for ever.
  expect(await phone.happen('no memory')).toBe(false);

  await phone.happen('a minute later');
  await ask(7, 'ask', 'overlay');
  expect(await phone.happen('no memory')).toBe(true);
  await open();
  told.length = 0;
  await phone.happen('return', { isDone: true });
  expect(told).toEqual([]);
  await ask(8, 'shows', 'a notice');
  expect(told).toEqual([{ id: 8, value: false }]);
  expect(await phone.happen('state')).toMatchObject({ window: 'in front', goesOn: true });

  // While a newer version starts, the back key is not lost.
  await phone.happen('reload');
  await phone.happen('back');
  expect(await phone.happen('state')).toMatchObject({ window: 'behind' });
  await phone.stop();
});

test('behind other apps a page without memory begins anew at once for a driver at work, and for others when they return', async () => {
  for (const isAtWork of [true, false]) {
    const phone = startPhone(words);
    const loaded: string[] = [];
    phone.on('load', address => loaded.push(address));
    await allow(phone, POSITION);
    await phone.happen('icon');
    await phone.happen('door', { mark: 'a page' });
    const value = isAtWork ? { title: 'En attente de courses...', text: '' } : null;
    await phone.happen('message', { text: JSON.stringify({ id: 1, name: 'work', value }) });
    await phone.happen('home');
    await phone.happen('a minute later');
    expect(await phone.happen('no memory')).toBe(true);
    expect(loaded).toHaveLength(isAtWork ? 2 : 1);
    await phone.happen('icon');
    expect(loaded).toHaveLength(2);
    await phone.stop();
  }
});

test('a web view that is too old for the app leads to a newer one', async () => {
  const phone = startPhone(['-Dbrowser=110', ...words]);
  const opened: string[] = [];
  phone.on('outside', what => opened.push(what));
  await phone.happen('icon');
  await phone.happen('touch');
  expect(opened).toEqual(['android.intent.action.VIEW market://details?id=com.google.android.webview']);
  await phone.stop();
});

test('a phone without a web view says so, and a driver at work goes on as soon as there is one', async () => {
  const phone = startPhone(['-Dbrowser=none', ...words]);
  const told: string[] = [];
  for (const deed of ['outside', 'load'] as const) phone.on(deed, what => told.push(what));
  await allow(phone, POSITION, POSITION_ALWAYS);
  await phone.happen('remember', { name: 'at work' });
  await phone.happen('boot');
  await phone.happen('a minute later');
  expect((await phone.happen('state')).notices).toEqual(['app: old_web_view']);
  await phone.happen('icon');
  await phone.happen('touch');
  expect(told).toEqual([expect.stringContaining('market://details?id=')]);
  await phone.happen('home');
  await phone.happen('icon');

  await phone.happen('web view');
  await phone.happen('a minute later');
  expect(told.slice(1)).toEqual([expect.stringMatching(/\/$/)]);
  // An offer opens the window, where the advice still stands.
  await phone.happen('icon');
  expect(await phone.happen('door', { mark: 'a page' })).toBe(true);
  await phone.stop();
});

test('a guess by the network counts only where the satellites are silent, and nothing known while the location is off', async () => {
  const phone = startPhone(words);
  const told: unknown[] = [];
  let accuracy = 0;
  phone.on('message', text => {
    const { name, value } = JSON.parse(text);
    told.push(value?.latitude ?? value ?? name);
    accuracy = value?.accuracy;
  });
  const ask = (name: string, value: unknown) =>
    phone.happen('message', { text: JSON.stringify({ id: 1, name, value }) });
  await allow(phone, POSITION);
  await phone.happen('icon');
  await phone.happen('door', { mark: 'a page' });
  await ask('follow', true);
  told.length = 0;
  await phone.happen('move', here);
  await phone.happen('move', { ...there, by: 'fused' });
  expect(told).toEqual([here.latitude]);
  expect(accuracy).toBeLessThan(50);
  await phone.happen('a minute later');
  await phone.happen('move', {});
  await phone.happen('move', { ...there, by: 'fused' });
  expect(told).toEqual([here.latitude, there.latitude]);
  // It may lie anywhere, and does not pass for the driver's exact place.
  expect(accuracy).toBeGreaterThan(1000);

  told.length = 0;
  await phone.happen('location off');
  await ask('query', 'positionService');
  expect(told).toEqual(['lost', 'prompt']);
  await phone.stop();
});
