// Tests the page's end of the Android package.
import { expect, test, vi } from 'vitest';
import { connectAndroid } from './android';
import { isLocationOff } from './permissions';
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
  const tell = (news: object) => port2.postMessage(JSON.stringify(news));
  const found = { name: 'position', value: { latitude: 6.37, longitude: 2.43, accuracy: 20 } };
  tell(found);
  await expect.poll(() => heard).toMatchObject([{ latitude: 6.37 }]);
  expect(await position.current(1000)).toMatchObject({ latitude: 6.37, heading: 0 });

  // What was known before the location was switched off is old,
  port2.onmessage = ({ data }) => {
    const { id, name } = JSON.parse(data);
    if (name === 'query') [{ name: 'lost' }, { id, value: 'prompt' }].forEach(tell);
  };
  expect(await isLocationOff()).toBe(true);
  await expect(position.current(50)).rejects.toThrow();
  tell(found);
  await expect.poll(() => heard).toHaveLength(2);

  // and so is what was known before the driver went away.
  for (const value of [false, true]) tell({ name: 'visible', value });
  await new Promise<void>(done => {
    const stopWatching = visibility.watch(visible => visible && (stopWatching(), done()));
  });
  await expect(position.current(50)).rejects.toThrow();
  stop();
  port2.close();
});
