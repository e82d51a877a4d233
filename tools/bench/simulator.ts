// How fast the simulator answers, and how soon a browser shows what the back end has written.
import { once } from 'node:events';
import { Agent, createServer, request } from 'node:http';
import type { RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { DEMO_ACCOUNTS, PASSWORD } from '../../simulator/back-end/accounts/demo';
import { connect } from '../../simulator/remote';
import { createSimulator } from '../../simulator/server';
import { median } from '../median';
import { openBrowser } from '../phone';

const agent = new Agent({ keepAlive: true });

async function listen(listener: RequestListener) {
  const server = createServer(listener).listen(0, '127.0.0.1');
  await once(server, 'listening');
  return { server, address: `http://127.0.0.1:${(server.address() as AddressInfo).port}` };
}

async function ask(address: string, method = 'GET', body?: object, token = '') {
  const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
  const sent = request(address, { method, headers, agent }).end(body && JSON.stringify(body));
  const [reply] = await once(sent, 'response');
  const said = await text(reply);
  if (reply.statusCode !== 200) throw new Error(`${method} ${address}: ${reply.statusCode} ${said}`);
  return said;
}

/** The ride that the app asks for every second, beside the same JSON from a server that does nothing else. */
async function currentRide() {
  const { calls, handle, close } = createSimulator();
  const ours = await listen((incoming, response) => handle(incoming, response, () => response.end()));
  const api = `${ours.address}/api`;
  const phone = { indicatifTel: '229', username: DEMO_ACCOUNTS[0].phone, password: PASSWORD };
  const { id, tokenSalt } = JSON.parse(await ask(`${api}/auth/login/zentaxi`, 'POST', phone));
  const { ride } = calls.rides.request({ driver: id });
  await ask(`${api}/action-course`, 'PUT', { courseId: ride, accepted: true }, tokenSalt);
  const path = `/conducteur/course-encours?conducteur=${id}`;
  const answer = JSON.parse(await ask(api + path, 'GET', undefined, tokenSalt));
  const bare = await listen((_, response) => {
    response.setHeader('Content-Type', 'application/json');
    response.end(JSON.stringify(answer));
  });

  const times: [number[], number[]] = [[], []];
  for (let round = 0; round < 3000; round++) {
    for (const [index, address] of [api, bare.address].entries()) {
      const start = performance.now();
      await ask(address + path, 'GET', undefined, tokenSalt);
      // The first rounds only warm up.
      if (round > 500) times[index]!.push(performance.now() - start);
    }
  }
  agent.destroy();
  for (const { server } of [ours, bare]) server.close();
  close();
  const [mine, least] = times.map(median) as [number, number];
  const detail = `${mine.toFixed(2)} ms, a bare server ${least.toFixed(2)} ms`;
  return { name: 'Answering the current ride', ratio: mine / least, goal: 5, detail };
}

/** From the back end's clock when it writes a notification to the listener in a browser. */
async function shownDocument() {
  const { address, browser, close } = await openBrowser();
  try {
    const simulator = connect(address);
    const { id } = (await simulator.state()).driver;
    const reader = await browser.newPage();
    await reader.goto(`${address}simulator/log`);
    const delays: number[] = [];
    await reader.exposeFunction('told', (ms: number) => void delays.push(ms));
    // Handed in, or the bundler would look for it.
    const module = '/simulator/src/data/documents/database.ts';
    await reader.evaluate(
      async ({ id, module }) => {
        const { openDatabase } = (await import(module)) as typeof import('../../src/data/documents/database');
        const { db, collection, onSnapshot, query, where } = await openDatabase();
        const mine = query(collection(db, 'notificationstaxi'), where('receiver', '==', id));
        await new Promise<void>(ready => {
          onSnapshot(mine, snapshot => {
            const now = Date.now();
            for (const { type, doc } of snapshot.docChanges()) {
              const isNew = type === 'added' && doc.get('text') === 'bench';
              if (isNew) (window as unknown as { told(ms: number): void }).told(now - doc.get('date').toMillis());
            }
            ready();
          });
        });
      },
      { id, module },
    );
    for (let i = 0; i < 50; i++) {
      await simulator.messages.notify({ kind: 'information', text: 'bench' });
      await reader.waitForTimeout(20);
    }
    const ms = median(delays);
    const detail = `${ms} ms in the middle, ${Math.max(...delays)} ms at worst of ${delays.length}, beside the 50 ms that feel immediate`;
    return { name: 'Showing a new document', ratio: ms / 50, goal: 1, detail };
  } finally {
    await close();
  }
}

export const bench = async () => [await currentRide(), await shownDocument()];
