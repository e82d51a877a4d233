// Three children of two families whom the driver takes to school, and two airport rides.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR, MINUTE, startOfDay } from '../core';
import { PLACES } from '../places';
import type { Place } from '../places';
import type { World } from '../world';

/** The development page shows what has this id. */
const SAMPLE = 201;

export function seedSchool({ core, files, school }: World, { koffi, passengers }: Cast) {
  const now = core.now();
  const [one, other] = [passengers[7]!, passengers[11]!];
  const add = (firstname: string, parent: typeof one, index: number, home: Place, cash = false) =>
    school.addChild({
      id: SAMPLE + index,
      firstname,
      lastname: parent.identity.lastname,
      girl: index % 2 === 0,
      birthday: `${2016 + index}-09-0${index + 3}`,
      allergies: index ? 'Aucune' : 'Arachides',
      needs: 'Aucun',
      home,
      school: PLACES[5]!,
      parent: parent.id,
      cash,
      picture: files.drawn('face', 41 + index),
    });
  const children = [
    add('Merveille', one, 0, PLACES[12]!),
    add('Fifamè', other, 2, PLACES[0]!, true),
    add('Elvis', one, 1, PLACES[12]!),
  ];
  // One that can be driven right away: the last of its day, where the first steps look for it.
  const soon = Math.ceil((now + 45 * MINUTE) / (5 * MINUTE)) * 5 * MINUTE;
  for (let day = -12; day <= 3; day++) {
    const morning = startOfDay(now) + day * DAY + 7 * HOUR;
    if ([0, 6].includes(new Date(morning).getDay())) continue;
    if (morning > soon && startOfDay(morning) === startOfDay(soon)) continue;
    const over = morning < now;
    const made = school.add(
      koffi,
      morning,
      true,
      children,
      over ? { state: 'TERMINEE', startedAt: morning, endedAt: morning + 24 * MINUTE } : {},
    );
    if (!over) continue;
    for (const steps of made.steps) {
      Object.assign(steps, {
        waitingAt: morning + 9 * MINUTE,
        boardedAt: morning + 11 * MINUTE,
        arrivedAt: morning + 24 * MINUTE,
      });
    }
  }
  school.add(koffi, soon, false, children, { id: SAMPLE });
}

export function seedShuttles({ core, shuttles }: World, { koffi, passengers }: Cast) {
  const airport = PLACES[3]!;
  const before = core.now() - 2 * DAY;
  const past = {
    state: 'TERMINEE',
    createdAt: before - DAY,
    startedAt: before,
    endedAt: before + 20 * MINUTE,
  } as const;
  for (const ride of [
    { from: PLACES[8]!, to: airport, passenger: passengers[8]!.id, departure: before, ...past },
    { from: airport, to: PLACES[9]!, passenger: passengers[9]!.id, departure: core.now() + 3 * HOUR, id: SAMPLE },
  ]) {
    shuttles.assign({ driver: koffi.id, ...ride }, true);
  }
}
