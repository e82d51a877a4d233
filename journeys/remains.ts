// What a phone holds of the app, from the notifications in sight to the last file.
import type { Page } from '@playwright/test';

/** All of it as one text: what is remembered, where kept answers and pictures came from, and what the phone shows. */
export const remains = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const found = [JSON.stringify(localStorage), JSON.stringify(sessionStorage)];
    for (const name of await caches.keys()) {
      for (const { url } of await (await caches.open(name)).keys()) found.push(url);
    }
    for (const { name } of await indexedDB.databases()) {
      const opening = indexedDB.open(name!);
      await new Promise(done => (opening.onsuccess = done));
      for (const store of opening.result.objectStoreNames) {
        const held = opening.result.transaction(store).objectStore(store);
        const [keys, all] = [held.getAllKeys(), held.getAll()];
        await new Promise(done => (all.onsuccess = done));
        found.push(JSON.stringify([keys.result, all.result]));
      }
      opening.result.close();
    }
    const worker = await navigator.serviceWorker.getRegistration();
    for (const { title, body } of (await worker?.getNotifications()) ?? []) found.push(`${title} ${body}`);
    return found.join('\n');
  });
