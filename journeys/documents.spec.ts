// The real document SDK in a real browser against the simulator's document database.
import { createServer } from 'node:http';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { JSHandle, Page } from '@playwright/test';
import type * as firestore from 'firebase/firestore';
import { build } from 'vite';
import { createDocuments } from '../simulator/documents/documents';
import type { Documents } from '../simulator/documents/documents';
import { expect, test } from './fixtures';

type Sdk = typeof firestore & { db: firestore.Firestore; show(query: firestore.Query): void };

// Each snapshot becomes a line of the page: the names of its documents.
const PAGE_SCRIPT = `
  import { initializeApp } from 'firebase/app';
  import * as firestore from 'firebase/firestore';
  const db = firestore.getFirestore(initializeApp({ projectId: 'demo' }));
  firestore.connectFirestoreEmulator(db, location.hostname, Number(location.port));
  function show(query) {
    firestore.onSnapshot(query, snapshot => {
      const line = document.createElement('p');
      line.textContent = snapshot.docs.map(found => found.get('name') ?? found.id).join(', ') || 'none';
      document.body.append(line);
    }, error => document.body.append(error.code));
  }
  window.sdk = { ...firestore, db, show };
`;

let script: string;
let server: Server;
let documents: Documents;
let isDown: boolean;

/** With nothing written in it. */
function start() {
  documents = createDocuments({ allow: (_, path) => !path.startsWith('closed') });
  isDown = false;
}

/** As when the process is killed: no client is told. */
function kill() {
  isDown = true;
  server.closeAllConnections();
}

async function serve() {
  start();
  server = createServer((request, response) => {
    if (isDown) return void request.socket.destroy();
    if (documents.handle(request, response)) return;
    const isScript = request.url === '/page.js';
    response.setHeader('Content-Type', isScript ? 'text/javascript' : 'text/html; charset=utf-8');
    response.end(isScript ? script : '<!doctype html><script src="/page.js" defer></script>');
  });
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
}

function port() {
  return (server.address() as AddressInfo).port;
}

async function open(page: Page, host = 'localhost') {
  // After a failure the SDK tests the network with a picture from elsewhere.
  await page.route('**/cleardot.gif*', route => route.abort());
  await page.goto(`http://${host}:${port()}/`);
  return (await page.evaluateHandle('sdk')) as JSHandle<Sdk>;
}

function snapshots(page: Page) {
  return page.locator('p');
}

test.beforeAll(async () => {
  const name = 'page.js';
  const output = await build({
    configFile: false,
    logLevel: 'error',
    build: { write: false, rolldownOptions: { input: name, output: { format: 'iife' } } },
    plugins: [
      { name: 'page', resolveId: id => (id === name ? id : null), load: id => (id === name ? PAGE_SCRIPT : null) },
    ],
  });
  if (!('output' in output)) throw new Error('The page was not built.');
  script = output.output[0].code;
});

test.beforeEach(() => serve());

test.afterEach(async () => {
  documents.close();
  kill();
  await new Promise(resolve => server.close(resolve));
});

for (const line of ['a plain line', 'a proxy that holds back unfinished responses']) {
  test(`a listener follows every change over ${line}`, async ({ page }) => {
    if (line !== 'a plain line') {
      await page.route('**/channel?*TYPE=xmlhttp*', async route => {
        const response = await route.fetch().catch(() => undefined);
        await (response ? route.fulfill({ response }) : route.abort()).catch(() => {});
      });
    }
    documents.set('people/1', { name: 'Kɔjó 🛵' });
    // The test's own requests do not know the names below "localhost".
    const sdk = await open(page, '127.0.0.1');
    await sdk.evaluate(({ db, collection, show }) => show(collection(db, 'people')));
    await expect(snapshots(page)).toHaveText(['Kɔjó 🛵']);
    documents.set('people/2', { name: 'Ayélé' });
    await expect(snapshots(page)).toHaveText(['Kɔjó 🛵', 'Kɔjó 🛵, Ayélé']);
    await sdk.evaluate(({ db, doc, updateDoc }) => updateDoc(doc(db, 'people/2'), { name: 'Afi' }));
    documents.remove('people/1');
    await expect(snapshots(page)).toHaveText(['Kɔjó 🛵', 'Kɔjó 🛵, Ayélé', 'Kɔjó 🛵, Afi', 'Afi']);
    expect(documents.get('people/2')).toEqual({ name: 'Afi' });
  });
}

test('a refused write among others is refused alone, and none is made twice', async ({ page }) => {
  documents.set('counters/a', { n: 0 });
  const sdk = await open(page);
  const outcomes = await sdk.evaluate(async ({ db, doc, increment, updateDoc }) => {
    const results = await Promise.allSettled(
      ['counters/a', 'counters/missing', 'counters/a', 'closed/a', 'counters/a'].map(path =>
        updateDoc(doc(db, path), { n: increment(1) }),
      ),
    );
    return results.map(result => (result.status === 'fulfilled' ? 'done' : result.reason.code));
  });
  expect(outcomes).toEqual(['done', 'not-found', 'done', 'permission-denied', 'done']);
  expect(documents.get('counters/a')).toEqual({ n: 3 });
});

test('a write whose answer was lost is not made twice', async ({ page }) => {
  documents.set('counters/a', { n: 0 });
  const sdk = await open(page);
  let lost = 0;
  await page.route('**/Write/channel?*', async route => {
    if (lost > 0 || !route.request().postData()?.includes('increment')) return route.continue();
    lost++;
    await route.fetch();
    return route.abort();
  });
  await sdk.evaluate(async ({ db, doc, increment, updateDoc }) => {
    await updateDoc(doc(db, 'counters/a'), { n: increment(1) });
    await updateDoc(doc(db, 'counters/a'), { n: increment(1) });
  });
  expect(lost).toBe(1);
  expect(documents.get('counters/a')).toEqual({ n: 2 });
});

test('a document leaves a filter, and a limited list is filled up again', async ({ page }) => {
  for (const [i, name] of ['old', 'newer', 'newest'].entries()) {
    documents.set(`offers/${name}`, { receiver: 7, seen: false, date: new Date(2024, 0, i + 1) });
  }
  const sdk = await open(page);
  await sdk.evaluate(({ db, collection, limit, orderBy, query, show, where }) => {
    const unseen = [where('receiver', '==', 7), where('seen', '==', false)];
    show(query(collection(db, 'offers'), ...unseen, orderBy('date', 'desc'), limit(1)));
  });
  await expect(snapshots(page)).toHaveText(['newest']);
  documents.update('offers/newest', { seen: true });
  await expect(snapshots(page)).toHaveText(['newest', 'newer']);
  documents.remove('offers/newer');
  await expect(snapshots(page)).toHaveText(['newest', 'newer', 'old']);
  documents.remove('offers/old');
  await expect(snapshots(page)).toHaveText(['newest', 'newer', 'old', 'none']);
});

test('after a restart with other data the page shows these, and a write made meanwhile arrives', async ({ page }) => {
  documents.set('people/1', { name: 'Gone' });
  documents.set('people/2', { name: 'Before' });
  const sdk = await open(page);
  await sdk.evaluate(({ db, collection, show }) => show(collection(db, 'people')));
  await expect(snapshots(page)).toHaveText(['Gone, Before']);
  kill();
  await sdk.evaluate(({ db, doc, setDoc }) => void setDoc(doc(db, 'people/3'), { name: 'Meanwhile' }));
  start();
  documents.set('people/2', { name: 'After' });
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await expect(snapshots(page).last()).toHaveText('After, Meanwhile');
  await expect.poll(() => documents.get('people/3')).toEqual({ name: 'Meanwhile' });
});

test('transactions and counts work, and what is not allowed is refused', async ({ page }) => {
  documents.set('counters/a', { n: 0 });
  const sdk = await open(page);
  const count = await sdk.evaluate(async ({ db, collection, doc, getCountFromServer, runTransaction }) => {
    const counter = doc(db, 'counters/a');
    const raise = () =>
      runTransaction(db, async transaction => {
        const found = await transaction.get(counter);
        transaction.update(counter, { n: found.get('n') + 1 });
      });
    await Promise.all([raise(), raise(), raise()]);
    return (await getCountFromServer(collection(db, 'counters'))).data().count;
  });
  expect(count).toBe(1);
  expect(documents.get('counters/a')).toEqual({ n: 3 });
  await sdk.evaluate(({ db, collection, show }) => show(collection(db, 'closed')));
  await expect(page.locator('body')).toHaveText('permission-denied');
});

for (const [host, tabs] of [
  ['localhost', 8],
  ['127.0.0.1', 4],
] as const) {
  test(`${tabs} tabs of one browser at ${host} write and listen`, async ({ context }) => {
    const pages = await Promise.all(Array.from({ length: tabs }, () => context.newPage()));
    for (const [i, page] of pages.entries()) {
      const sdk = await open(page, host);
      await sdk.evaluate(({ db, collection, show }) => show(collection(db, 'tabs')));
      await sdk.evaluate(({ db, doc, setDoc }, path) => setDoc(doc(db, path), {}), `tabs/${i}`);
    }
    const all = pages.map((_, i) => i).join(', ');
    for (const page of pages) await expect(snapshots(page).last()).toHaveText(all);
  });
}

test('messages reach another browser one by one, in their order', async ({ browser }) => {
  const [writer, reader] = await Promise.all([browser.newPage(), browser.newPage()]);
  const [from, to] = [await open(writer), await open(reader)];
  await to.evaluate(({ db, collection, orderBy, query, show }) =>
    show(query(collection(db, 'chats'), orderBy('name'))),
  );
  const all = ['none'];
  await expect(snapshots(reader)).toHaveText(all);
  for (const name of ['a', 'b', 'c', 'd', 'e']) {
    await from.evaluate(({ db, collection, addDoc }, name) => addDoc(collection(db, 'chats'), { name }), name);
    all.push(all.length > 1 ? `${all.at(-1)}, ${name}` : name);
    await expect(snapshots(reader)).toHaveText(all);
  }
  await Promise.all([writer.close(), reader.close()]);
});
