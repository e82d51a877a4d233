import { beforeEach, expect, it, vi } from 'vitest';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { simulatePhone, type SimulatedPhone } from '../../phone/simulated';
import type { Lieu } from '../../records/trip';
import { _PlaceSearchState } from './PlaceSearch.state';

const asked = vi.fn<(address: string) => Response>();
const queries = () => asked.mock.calls.map(([address]) => new URL(address).searchParams.get('input'));
const places = (count: number) =>
  Response.json({
    predictions: Array.from({ length: count }, (_, index) => ({ place_id: `${index}`, description: `Lieu ${index}` })),
  });

let phone: SimulatedPhone;
let result: Promise<Lieu | undefined>;
let state: _PlaceSearchState;

beforeEach(() => {
  phone = simulatePhone();
  asked.mockReset().mockImplementation(() => places(7));
  vi.stubGlobal('fetch', async (address: string) => asked(address));
  void nav.clearTo('DevelopmentPage');
  result = nav.push('AutoplexionPlace');
  state = new _PlaceSearchState(nav.top as Page<'AutoplexionPlace'>);
});

async function type(text: string, ms = 100) {
  state.onSearchChanged(text);
  await phone.tick(ms);
}

it('asks once for a word typed fast, and shows five of seven places', async () => {
  await type('ma', 1000);
  expect(queries()).toEqual([]);
  await type('mar');
  await type('marc');
  await type('march', 600);
  expect(queries()).toEqual(['march']);
  expect(state.processState).toBe('SUCCESS');
  expect(state.suggestions.map(place => place.description)).toEqual(['Lieu 0', 'Lieu 1', 'Lieu 2', 'Lieu 3', 'Lieu 4']);
});

it('keeps what it shows when the word becomes too short', async () => {
  await type('mar', 600);
  await type('', 600);
  expect(queries()).toEqual(['mar']);
  expect(state.suggestions).toHaveLength(5);
});

it.each([
  ['no place', () => places(0), 'EMPTY'],
  ['no list', () => Response.json({ status: 'OK' }), 'EMPTY'],
  ['an error', () => new Response('', { status: 500 }), 'NONE'],
])('tells when the service gives %s', async (_, reply, processState) => {
  asked.mockImplementation(reply);
  await type('mar', 600);
  expect(state.processState).toBe(processState);
});

it('shows what was found for the newest text, however late the answer to an older one comes', async () => {
  const answers: ((places: Response) => void)[] = [];
  vi.stubGlobal('fetch', () => new Promise<Response>(done => answers.push(done)));
  await type('mar', 600);
  await type('marché', 600);
  answers[1]!(places(1));
  await phone.tick(0);
  answers[0]!(places(4));
  await phone.tick(0);
  expect(state.suggestions).toHaveLength(1);
});

it('keeps the list when a place cannot be read, and gives it back at the next tap by the name that was chosen', async () => {
  await type('mar', 600);
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  asked.mockImplementationOnce(() => Response.json({ status: 'NOT_FOUND' }));
  await state.choose(state.suggestions[1]!);
  expect(warned).toHaveBeenCalledOnce();
  expect(warned.mock.calls[0]![0]).not.toMatch(/http|key/);
  expect(state.suggestions).toHaveLength(5);

  const geometry = { location: { lat: 6.37, lng: 2.43 } };
  asked.mockImplementationOnce(() => Response.json({ result: { formatted_address: 'Ailleurs', geometry } }));
  await state.choose(state.suggestions[1]!);
  expect(await result).toEqual({ nom: 'Lieu 1', latitude: 6.37, longitude: 2.43 });
});

it('asks for nothing once the page has closed', async () => {
  await type('mar');
  nav.back();
  await phone.tick(1000);
  expect(queries()).toEqual([]);
});

it('gives the place that was tapped last, however late the answer about one given up comes', async () => {
  await type('mar', 600);
  const answers: (() => void)[] = [];
  const reply = (lat: number) =>
    Response.json({ result: { formatted_address: 'Ailleurs', geometry: { location: { lat, lng: 2 } } } });
  vi.stubGlobal('fetch', () => new Promise<Response>(done => answers.push(() => done(reply(answers.length)))));
  void state.choose(state.suggestions[0]!);
  nav.back();
  await phone.tick(0);
  void state.choose(state.suggestions[1]!);
  for (const answer of answers) {
    answer();
    await phone.tick(0);
  }
  expect((await result)?.nom).toBe('Lieu 1');
});
