// What the platform's office does: it gives a driver school trips and airport rides, and takes a ride back.
import { MINUTE } from '../core';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';

interface Soon extends ForDriver {
  /** When it begins. */
  inMinutes?: number;
}

export function schoolControls({ core, school }: World, whom: Whom) {
  return {
    /** Gives the trip's id, and tells the driver. The first two children have different parents. */
    assign({ driver, inMinutes = 60, children = 2 }: Soon & { children?: number }) {
      const of = [...school.children.values()].slice(0, children);
      const made = school.add(whom.driver(driver), core.now() + inMinutes * MINUTE, true, of);
      school.announce(made);
      return made.id;
    },
    arrived: ({ driver, trip }: ForDriver & { trip: number }) =>
      school.get(whom.driver(driver), trip).steps.filter(({ arrivedAt }) => arrivedAt).length,
  };
}

export function shuttleControls({ core, shuttles }: World, whom: Whom) {
  return {
    /** Gives the ride's id, and tells the driver. */
    assign({ driver, inMinutes = 60 }: Soon = {}) {
      const ends = { from: whom.place('Aéroport de Cotonou'), to: whom.place('Marché Dantokpa, Cotonou') };
      const departure = core.now() + inMinutes * MINUTE;
      return shuttles.assign({ driver: whom.driver(driver).id, passenger: whom.freePassenger().id, ...ends, departure })
        .id;
    },
    /** How many airport rides the driver has ended. */
    ended({ driver }: ForDriver = {}) {
      const { id } = whom.driver(driver);
      return [...shuttles.all.values()].filter(of => of.driver === id && of.state === 'TERMINEE').length;
    },
    /** Takes back the ride that the driver has, or has next. */
    cancel: ({ driver }: ForDriver = {}) => shuttles.cancel(whom.driver(driver)),
  };
}
