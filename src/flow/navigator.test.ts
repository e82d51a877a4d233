import { expect, test, vi } from 'vitest';
import { Navigator, type ScreenName } from './navigator';
import { Page } from './page';

const open = () => {
  const nav = new Navigator();
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  return nav;
};
const names = (nav: Navigator) => nav.pages.map(page => page.name as ScreenName);

test('a page settles on every way out: closed, replaced, cleared away', async () => {
  const nav = open();
  const closed = nav.push('Wallet');
  nav.close(nav.top!);
  const replaced = nav.push('Inbox');
  const next = nav.replace(nav.top!, 'AboutPage');
  const cleared = nav.push('Courses');
  void nav.clearTo('LoginPage');
  await expect(Promise.all([closed, replaced, next, cleared])).resolves.toHaveLength(4);
  expect(names(nav)).toEqual(['LoginPage']);
});

test('closing touches the page that asked and no other', () => {
  const nav = open();
  void nav.push('EditPassword');
  const asked = nav.top!;
  void nav.push('Wallet');
  nav.close(asked);
  nav.close(asked);
  expect(names(nav)).toEqual(['HomePage', 'Wallet']);
  expect(nav.pages.map(page => page.covered)).toEqual([true, false]);
});

test('the back key goes to the newest layer, then to the rule of the page, then closes it, and never the last one', () => {
  const nav = open();
  void nav.push('Wallet');
  const page = nav.top!;
  const heard: string[] = [];
  const sheet = page.addLayer({ back: () => heard.push('sheet') });
  const dialog = page.addLayer({ back: () => (heard.push('dialog'), dialog()) });
  page.onBack = () => (heard.push('rule'), heard.length < 5);
  nav.back();
  nav.back();
  sheet();
  nav.back();
  nav.back();
  expect(heard).toEqual(['dialog', 'sheet', 'rule', 'rule']);
  expect(names(nav)).toEqual(['HomePage', 'Wallet']);
  nav.back();
  expect(names(nav)).toEqual(['HomePage']);
  expect(nav.back()).toBe(false);
});

test('a part ends with the page around it, hears its back key, and lays its dialogs over it', () => {
  const nav = open();
  const host = nav.top!;
  const part = new Page('HomeWithoutCourse', {}, 'instant', host);
  const ended = vi.fn();
  part.signal.addEventListener('abort', ended);
  part.onBack = vi.fn(() => true);
  expect(nav.back()).toBe(true);
  expect(part.onBack).toHaveBeenCalledOnce();
  part.addLayer({ back: () => undefined });
  expect(host.layers).toHaveLength(1);
  expect(nav.isOnTop(part)).toBe(true);
  void nav.clearTo('LoginPage');
  expect(ended).toHaveBeenCalledOnce();
  expect(part.open).toBe(false);
});

test('a ride offer stays in front, whatever opens or leads home meanwhile, until the session ends', () => {
  const nav = open();
  void nav.push('Wallet');
  void nav.push('ShowCourseAppLaunch', {} as never);
  const offer = nav.top!;
  void nav.push('Inbox');
  expect(names(nav)).toEqual(['HomePage', 'Wallet', 'Inbox', 'ShowCourseAppLaunch']);
  expect(nav.pages.map(page => page.covered)).toEqual([true, true, true, false]);
  void nav.clearTo('HomePage', { start: 'INSIDE' });
  expect(names(nav)).toEqual(['HomePage', 'ShowCourseAppLaunch']);
  void nav.push('Inbox');
  nav.backToFirst();
  expect([names(nav), offer.open]).toEqual([['HomePage', 'ShowCourseAppLaunch'], true]);
  void nav.replace(offer, 'DetailsCourses', {} as never);
  expect(names(nav)).toEqual(['HomePage', 'DetailsCourses']);
  void nav.push('ShowCourseAppLaunch', {} as never);
  void nav.restart('LoginPage');
  expect(names(nav)).toEqual(['LoginPage']);
});
