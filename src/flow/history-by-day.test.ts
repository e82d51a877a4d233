import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Stamp } from '../lib/stamp';
import { simulatePhone } from '../phone/simulated';
import type { DateQuestion } from './dialogs';
import { HistoryByDay } from './history-by-day';
import { Page } from './page';

const phone = simulatePhone();
let page: Page;
/** The days asked for, each with the way to answer it. */
let asked: { day: string; answer(data: string[]): void; fail(): void }[];
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-10T23:30:00Z') });
  page = new Page('Courses', {});
  asked = [];
});
afterEach(() => page.end(undefined));

const open = (options = {}) => {
  const ask = (day: string) =>
    new Promise<string[]>((answer, refuse) => asked.push({ day, answer, fail: () => refuse(new Error('no reply')) }));
  return new HistoryByDay(page, ask, options);
};
const settle = () => new Promise(done => setTimeout(done));
const days = () => asked.map(({ day }) => day);

it('begins with today by the phone’s calendar, and asks again after a failure, or when the network is back', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const history = open();
  expect([days(), history.reading.hasFailed, history.reading.answer]).toEqual([['2026-03-11'], false, undefined]);
  asked[0]!.fail();
  await settle();
  expect(history.reading.hasFailed).toBe(true);
  void history.load();
  asked[1]!.fail();
  await settle();
  phone.setOnline(true);
  asked[2]!.answer([]);
  await settle();
  expect([days()[2], history.reading.hasFailed, history.reading.answer]).toEqual(['2026-03-11', false, []]);
  phone.setOnline(true);
  expect(days()).toHaveLength(3);
});

it('shows the day chosen last, whichever answer comes first', async () => {
  const history = open();
  history.calendar.select(Stamp.of(2026, 3, 9));
  history.calendar.select(Stamp.of(2026, 3, 10, 14, 35));
  asked[2]!.answer(['tenth']);
  await settle();
  asked[1]!.answer(['ninth']);
  asked[0]!.fail();
  await settle();
  expect([history.date.toIso(), history.reading.answer, history.reading.hasFailed]).toEqual([
    '2026-03-10T00:00:00.000',
    ['tenth'],
    false,
  ]);
});

it.each([
  [false, undefined],
  [true, ['first']],
])('keeps the former day in view meanwhile: %s', async (keeps, meanwhile) => {
  const history = open({ keeps });
  asked[0]!.answer(['first']);
  await settle();
  history.setDate(Stamp.of(2026, 3, 9));
  expect(history.reading.answer).toEqual(meanwhile);
  vi.spyOn(console, 'warn').mockReturnValue();
  asked[1]!.fail();
  await settle();
  void history.load();
  expect(history.reading.answer).toBeUndefined();
});

it('looks for what is new on a day, which stays in view, and gives way to another one', async () => {
  const history = open();
  asked[0]!.answer(['first']);
  await settle();
  const seen: unknown[] = [];
  for (const answer of [() => asked[1]!.fail(), () => asked[2]!.answer(['second'])]) {
    vi.spyOn(console, 'warn').mockReturnValue();
    void history.reading.renew();
    seen.push([history.reading.answer, history.reading.isAsking]);
    answer();
    await settle();
    seen.push([history.reading.answer, history.reading.isAsking]);
  }
  expect(seen).toEqual([
    [['first'], true],
    [['first'], false],
    [['first'], true],
    [['second'], false],
  ]);
  void history.reading.renew();
  history.setDate(Stamp.of(2026, 3, 9));
  asked[3]!.answer(['third']);
  await settle();
  expect(history.reading.answer).toBeUndefined();
});

it.each([
  ['and from a page above', {}, 3],
  ['and not from a page above where the records rest', { rests: true }, 2],
])('looks for what is new when the driver comes back from another app, %s', (_, options, times) => {
  open(options);
  phone.setVisible(false);
  phone.setVisible(true);
  page.covered = true;
  page.covered = false;
  expect(asked).toHaveLength(times);
});

it('looks for what is new also where the records rest, once the driver was in another app from the page above', () => {
  open({ rests: true });
  page.covered = true;
  phone.setVisible(false);
  phone.setVisible(true);
  expect(asked).toHaveLength(1);
  page.covered = false;
  expect(asked).toHaveLength(2);
});

const early = Stamp.of(1999, 1, 1);
it.each([
  ['a day far away', Stamp.of(2031, 2, 28), ['2031-02-28'], '2031-02-28'],
  ['a day before the strip begins', early, ['2024-09-01', '1999-01-01'], '2024-09-01'],
  ['a day before the strip begins, where that is the end', early, ['2024-09-01'], '2024-09-01', true],
  ['no day', undefined, ['2026-03-11'], '2026-03-11'],
])('asks for what the wheels give: %s', async (_, date, asks, shown, isBounded = false) => {
  const history = open({ earliest: Stamp.of(2024, 9, 1), isBounded });
  const turned = history.calendar.tapMonth();
  const wheels = page.dialogs[0] as DateQuestion;
  expect([wheels.firstDate.year, wheels.lastDate.year]).toEqual([1926, 2087]);
  wheels.answer(date);
  await turned;
  expect(days().slice(1)).toEqual(asks);
  expect(history.calendar.days(history.calendar.week).map(date => date.toDay())).toContain(shown);
});

it('can begin the wheels with today, whatever day is shown, and leave them open until a button closes them', () => {
  const history = open({ date: early, hasPlainWheels: true });
  void history.calendar.tapMonth();
  const { initialDate, lastDate, history: isOfHistory } = page.dialogs[0] as DateQuestion;
  expect([initialDate.toDay(), lastDate.year, isOfHistory]).toEqual(['2026-03-11', 2080, false]);
});

it('never shows a former day as the chosen one, whoever looks at another app while the line is gone', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const history = open({ keeps: true });
  const look = () => {
    phone.setVisible(false);
    phone.setVisible(true);
  };
  const answerAll = async (answer: (question: (typeof asked)[number]) => void) => {
    asked.splice(0).forEach(answer);
    await settle();
    return history.reading.answer;
  };
  await answerAll(({ answer }) => answer(['first']));
  look();
  expect(await answerAll(({ fail }) => fail())).toEqual(['first']);
  history.setDate(Stamp.of(2026, 3, 9));
  look();
  expect(await answerAll(({ fail }) => fail())).toBeUndefined();
});
