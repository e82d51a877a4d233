import { expect, test } from 'vitest';
import { listeners } from './listeners';

test('whoever is stopped by what another one does hears no more', () => {
  const heard: string[] = [];
  const news = listeners<string>();
  news.watch(what => {
    heard.push(`first ${what}`);
    stop();
  });
  const stop = news.watch(what => heard.push(`second ${what}`));
  news.tell('news');
  expect(heard).toEqual(['first news']);
});
