import { expect, test, vi } from 'vitest';
import { repository } from '../../../data/repository';
import { messages } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import { Stamp } from '../../../lib/stamp';
import { simulatePhone } from '../../../phone/simulated';
import { Travel } from '../../../records/trip';
import { Wizard } from './Wizard';
import { isAhead } from './ahead';
import { CreateTravelProvider } from './CreateTravelProvider';
import { _DepartureTimeWidgetState } from './DepartureTimeWidget.state';
import type { Question } from './order';
import { confirmDeparture } from './regular-times';

simulatePhone();
const isFree = vi.spyOn(repository, 'checkIfTrajetExiste').mockResolvedValue({ Done: true });

const begin = (typeTrajet: string) => {
  void nav.restart('PublishTravel');
  const wizard = new Wizard(nav.top!);
  wizard.trip.answer({ typeTrajet, natureTrajet: 'ALLERSIMPLE' });
  return wizard;
};
const days = (dates: Stamp[]) => dates.map(({ day }) => day);

/** It is noon on Wednesday the 4th; the driver leaves at 07:30. */
test.each<[string, chosen: number[], repeats: boolean, sent: number[], end: number | string]>([
  ['leaves on the days that its driver has chosen', [2, 4, 5, 6], false, [2, 4, 5, 6], 2],
  ['also where all of them are over, if it repeats', [2, 4], true, [2, 4], 2],
  ['goes nowhere when its hour is over today', [2, 4], false, [], 'Vous ne pouvez pas choisir 7:30 le 4 mars 2026'],
  ['leads to the calendar when no other hour helps', [2, 3], false, [], 'Choisissez les suivants dans le calendrier.'],
])('a regular trip of this week %s', async (_, chosen, repeats, sent, end) => {
  vi.setSystemTime(new Date(2026, 2, 4, 12));
  const wizard = begin('REGULIER');
  isFree.mockClear();
  const { travel, addStartDays, setStartHour, answer } = wizard.trip;
  for (const day of chosen) addStartDays(Stamp.of(2026, 3, day));
  setStartHour({ hour: 7, minute: 30 });
  answer({ repeatHebdo: repeats });
  await confirmDeparture(wizard);
  const goesOn = typeof end === 'number';
  expect(isFree).toHaveBeenCalledTimes(goesOn ? 1 : 0);
  if (goesOn) expect([days(travel.regulierDepartAller), travel.dateHeureDepart.day]).toEqual([sent, end]);
  else expect(messages.current!.text).toContain(end);
});

test.each<[string, Question]>([
  ['PONCTUEL', 'DepartureTimeWidget'],
  ['REGULIER', 'RegularDepartureWidget'],
])('a trip that is %s, whose hour passes while its driver answers, leads back to the hour', (kind, question) => {
  vi.setSystemTime(new Date(2026, 2, 5, 7));
  const wizard = begin(kind);
  const start = Stamp.of(2026, 3, 5, 7, 30);
  wizard.trip.answer({ dateHeureDepart: start, dateHeureArrive: start.add(60_000), regulierDepartAller: [start] });
  wizard.goBackTo('TravelResumeWidget');
  expect([isAhead(wizard), wizard.question]).toEqual([true, 'TravelResumeWidget']);
  vi.setSystemTime(new Date(2026, 2, 5, 7, 31));
  // Across the border the phone shows an hour less.
  vi.stubEnv('TZ', 'Africa/Lome');
  expect([isAhead(wizard), wizard.question]).toEqual([false, question]);
  vi.unstubAllEnvs();
});

test('a regular trip is not moved to another day on which it runs already', async () => {
  vi.setSystemTime(new Date(2026, 2, 2, 6));
  const [monday, wednesday] = [2, 4].map(day => Stamp.of(2026, 3, day, 7, 30).toIso());
  const published = Travel.fromJson({ dateHeureDepart: monday, periode: [monday, wednesday], nombrePlace: 1 });
  const once = { typeTrajet: 'PONCTUEL', natureTrajet: 'ALLERSIMPLE' };
  const wizard = new Wizard(nav.top!, new CreateTravelProvider({ ...published, ...once }, published));
  wizard.goBackTo('DepartureTimeWidget');
  for (const [day, question] of [
    [4, 'DepartureTimeWidget'],
    [5, 'VehicleChoicePage'],
  ] as const) {
    wizard.trip.answer({ dateHeureDepart: Stamp.of(2026, 3, day, 9) });
    await new _DepartureTimeWidgetState(wizard).next();
    expect(wizard.question).toBe(question);
  }
});
