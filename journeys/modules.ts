// The app's own modules, loaded into a page beside the app: for what only a real browser shows, and for what a phone keeps.
import type { JSHandle, Page } from '@playwright/test';

interface Modules {
  'data/client': typeof import('../src/data/client');
  'data/documents/database': typeof import('../src/data/documents/database');
  'data/http': typeof import('../src/data/http');
  'lib/first-picture': typeof import('../src/lib/first-picture');
  'phone/back-key': typeof import('../src/phone/back-key');
  'phone/notifications': typeof import('../src/phone/notifications');
  'phone/overlay-window': typeof import('../src/phone/overlay-window');
  'phone/position': typeof import('../src/phone/position');
  'phone/service-worker': typeof import('../src/phone/service-worker');
  'phone/store': typeof import('../src/phone/store');
}

const fetchModule = <M extends keyof Modules>(page: Page, name: M): Promise<JSHandle<Modules[M]>> =>
  page.evaluateHandle(path => import(path) as Promise<Modules[M]>, `/simulator/src/${name}.ts`);

export async function load<M extends keyof Modules>(page: Page, name: M): Promise<JSHandle<Modules[M]>> {
  // They would wait for a first picture of their own.
  await (await fetchModule(page, 'lib/first-picture')).evaluate(({ firstPicture }) => firstPicture.complete());
  return fetchModule(page, name);
}

/** What the phone remembers under a key; given a value, it remembers that. */
export const kept = async (page: Page, key: string, value?: unknown): Promise<unknown> =>
  (await load(page, 'phone/store')).evaluate(
    async ({ preferences }, [key, value]) => {
      if (value !== undefined) await preferences.set(key, value);
      return preferences.get(key);
    },
    [key, value] as const,
  );
