// The way of a carpool trip on the map, through all its stops.
import { makeAutoObservable } from 'mobx';
import { getWay } from '../../../data/maps';
import { Camera } from '../../../flow/camera';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import type { Place } from '../../../lib/distance';
import { settings } from '../../../lib/settings';
import { t } from '../../../lib/translation';
import type { Lieu } from '../../../records/trip';
import { whereIs } from '../questions/ExactPlace';
import { boxAround } from '../questions/Roads';

export interface Stop {
  kind: 'start' | 'stop' | 'end';
  /** Stands on the map under its sign. */
  mark: string;
  title: string;
  name: string | undefined;
  /** Where exactly passengers get on or off there. */
  point?: string | undefined;
  at: Place | undefined;
}

/** In px. */
const MARGIN = 50;

const placed = (place: Lieu | undefined) => ({ name: place?.nom, at: whereIs(place) });

export class _ShowRideState {
  readonly stops: readonly Stop[];
  readonly camera: Camera;
  /** The road has gaps in its network: it is asked for until it comes. */
  readonly #road: Reading<readonly Place[]>;

  constructor(page: Page<'ShowRide'>) {
    const { lieuDepart, lieuDeRencontreDepart, listeEscales, lieuArrivee, lieuDeRencontreArrivee } = page.needs.travel;
    this.stops = [
      { kind: 'start', mark: 'D', title: t('Départ'), point: lieuDeRencontreDepart?.nom, ...placed(lieuDepart) },
      ...listeEscales.map((place, index): Stop => {
        const mark = String(index + 1);
        return { kind: 'stop', mark, title: `${t('Escale')} ${mark}`, ...placed(place) };
      }),
      { kind: 'end', mark: 'A', title: t('Arrivée'), point: lieuDeRencontreArrivee?.nom, ...placed(lieuArrivee) },
    ];
    this.camera = new Camera({ centre: this.stops.find(({ at }) => at)?.at ?? settings.startPlace, zoom: 13 });
    makeAutoObservable(this, { stops: false, camera: false }, { autoBind: true });
    this.#road = new Reading(page, this.findRoad, 15_000);
  }

  get road(): readonly Place[] {
    return this.#road.answer ?? [];
  }
  private async findRoad(): Promise<readonly Place[]> {
    const [from, to] = [this.stops[0]!.at, this.stops.at(-1)!.at];
    if (!from || !to) return [];
    const between = this.stops.slice(1, -1).flatMap(({ at }) => at ?? []);
    const road = await getWay(to, from, between);
    if (road.length) this.camera.showAll(boxAround(road), MARGIN);
    return road;
  }
}
