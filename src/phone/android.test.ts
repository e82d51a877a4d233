// Tests the page's end of the Android package.
import { expect, test, vi } from 'vitest';
import { connectAndroid } from './android';
import { position } from './position';
import type { Fix } from './position';
import { visibility } from './visibility';

test('a screen that opens later hears at once where the phone lies', async () => {
  const { port1, port2 } = new MessageChannel();
  let hear: (told: object) => void;
  vi.stubGlobal('addEventListener', (_name: string, listener: typeof hear) => (hear = listener));
  const open = (data: string) => (queueMicrotask(() => hear({ data, ports: [port1] })), true);
  vi.stubGlobal('androidPackage', { open });
  connectAndroid();

  const heard: Partial<Fix>[] = [];
  const stop = position.watch(fix => heard.push(fix));
  port2.postMessage(JSON.stringify({ name: 'position', value: { latitude: 6.37, longitude: 2.43, accuracy: 20 } }));
  await expect.poll(() => heard).toMatchObject([{ latitude: 6.37 }]);
  expect(await position.current(1000)).toMatchObject({ latitude: 6.37, heading: 0 });

  // What was known before the driver went away is old.
  for (const value of [false, true]) port2.postMessage(JSON.stringify({ name: 'visible', value }));
  await new Promise<void>(done => {
    const stopWatching = visibility.watch(visible => visible && (stopWatching(), done()));
  });
  await expect(position.current(50)).rejects.toThrow();
  stop();
  port2.close();
});
