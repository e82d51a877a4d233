// What the map of a school trip shows: the driver, the children where they are, and one window about them.
import { makeAutoObservable, observableRef } from 'mobx';
import { Camera } from '../../../flow/camera';
import { sharePosition } from '../../../tasks/follow-position';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { after } from '../../../flow/repeat';
import { appProvider } from '../../../holders/AppProvider';
import { metresBetween, placeAt } from '../../../lib/distance';
import type { Place } from '../../../lib/distance';
import type { Fix } from '../../../phone/position';
import type { EnfantEtapes } from '../../../records/school';
import type { ChildStep } from './child-steps';
import { PACE } from './DriverTrajetcontroller';
import type { DriverTrajetcontroller } from './DriverTrajetcontroller';

/** How closely the map looks at the driver at first. */
const CLOSE = 15;
/** Children no further apart than this stand side by side, in metres. */
const TOGETHER = 50;

interface Group {
  at: Place;
  children: EnfantEtapes[];
}

/** Where a child waits, or is taken to; none when the platform does not say. */
function placeOf({ startAt, depart, arrivee }: EnfantEtapes): Place | undefined {
  const place = startAt ? arrivee : depart;
  return placeAt(place?.lat, place?.lng);
}

/** Brothers and sisters share a home, and everybody the school: side by side, each of them can be seen and tapped. */
export function groupsOf(children: readonly EnfantEtapes[]): Group[] {
  const groups: Group[] = [];
  for (const child of children) {
    const at = placeOf(child);
    if (!at) continue;
    const near = groups.find(group => metresBetween(group.at, at) <= TOGETHER);
    if (near) near.children.push(child);
    else groups.push({ at, children: [child] });
  }
  return groups;
}

export class _MapForAllKidsState {
  readonly camera: Camera;
  readonly trip: DriverTrajetcontroller;
  /** From the first time on that the trip is read again. */
  areChildrenShown = false;
  fix: Fix | undefined;
  /** Whom the window is about: a child, by its id, or all on board. */
  window: number | 'aboard' | undefined;

  constructor(page: Page, trip: DriverTrajetcontroller) {
    this.trip = trip;
    this.camera = new Camera({ centre: appProvider.currentPlace, zoom: 12 });
    makeAutoObservable(this, { camera: false, trip: false, fix: observableRef }, { autoBind: true });
    after(page, PACE, () => (this.areChildrenShown = true));
    sharePosition(page, 'kids', this.track);
  }

  get groups(): Group[] {
    return this.areChildrenShown ? groupsOf(this.trip.children) : [];
  }
  get aboard(): EnfantEtapes[] {
    return this.trip.children.filter(({ startAt, endAt }) => startAt && !endAt);
  }
  /** The child whose window is open; none once it has left the trip. */
  get chosen(): { child: EnfantEtapes; at: Place } | undefined {
    const group = this.groups.find(({ children }) => children.some(({ id }) => id === this.window));
    const child = group?.children.find(({ id }) => id === this.window);
    return group && child && { child, at: group.at };
  }

  private track(fix: Fix): void {
    this.camera.keepInSight(fix, this.fix ? undefined : CLOSE);
    this.fix = fix;
  }

  open(window: number | 'aboard'): void {
    this.window = window;
  }
  close(): void {
    this.window = undefined;
  }
  takeStep(step: ChildStep, child: number | undefined): void {
    this.close();
    void this.trip.takeStep(step, child);
  }
  openChild(id = 0): void {
    void nav.push('KidDetails', { child: id });
  }
}
