// What the rides add up to: the day's figures, the months, daily objectives with their bonus, points and prizes.
import type { Account } from '../accounts/world';
import { DAY, dayOf, iso, refuse, startOfDay } from '../core';
import type { JsonObject } from '../core';
import type { Ride } from '../rides/ride';
import type { VehicleClass } from '../../../src/lib/vehicles';
import type { World } from '../world';

/** Rides and takings that a day needs, and the bonus for them. */
const LEVELS = [
  { rides: 8, takings: 4_000, bonus: 500 },
  { rides: 14, takings: 7_000, bonus: 1_000 },
  { rides: 20, takings: 12_000, bonus: 2_000 },
];
/**
 * Listed only among tomorrow's objectives; the payment of bonuses and the day's figures go by
 * LEVELS alone.
 */
const MORE_LEVELS = [
  { rides: 26, takings: 16_000, bonus: 3_500 },
  { rides: 32, takings: 20_000, bonus: 5_000 },
];
/**
 * Points from rides are counted afresh at each reading, so another value here shifts the balance
 * for rides long finished too.
 */
const POINTS_PER_RIDE = 5;
/**
 * Besides being the title of the wallet line, this is how bonuses finds what has been paid;
 * booking under another title would pay the same level again.
 */
const BONUS = 'Bonus objectif';

/** Each kind in five sizes, from the cheapest on. */
const KINDS = [
  [300, 'Forfait internet', ['1 Go', '3 Go', '5 Go', '10 Go', '25 Go']],
  [600, 'Carburant', ['2 000 F', '4 000 F', '6 000 F', '8 000 F', '10 000 F']],
  [900, 'Gilet', ['réfléchissant', 'à poches', 'de pluie', 'matelassé', 'à votre nom']],
  [1_200, 'Support', ['pour guidon', 'étanche', 'avec chargeur', 'antichoc', 'magnétique']],
  [1_500, 'Appels', ['1 000 F', '2 000 F', '3 000 F', '4 000 F', '5 000 F']],
  [2_000, 'Vidange', ['simple', 'avec filtre', 'avec contrôle', 'et chaîne', 'et freins']],
  [3_000, 'Casque', ['ouvert', 'pour passager', 'modulable', 'intégral', 'avec intercom']],
  [4_500, 'Sac', ['petit', 'moyen', 'grand', 'isotherme', 'double']],
  [6_000, 'Pneu', ['avant', 'arrière', 'renforcé', 'de pluie', 'et sa paire']],
  [9_000, 'Téléphone', ['simple', 'robuste', 'à deux puces', 'étanche', 'à grand écran']],
] as const;
/**
 * A size costs its place times the base price: internet runs 300, 600, 900, 1,200, 1,500. Equal
 * prices keep the order of KINDS, as the sort is stable. The place in this list becomes the
 * prize's id, so a changed price can renumber prizes.
 */
const PRIZES = KINDS.flatMap(([points, kind, sizes]) =>
  sizes.map((size, index) => ({ libelle: `${kind} ${size}`, seuil_points: points * (index + 1) })),
).toSorted((a, b) => a.seuil_points - b.seuil_points);
/** By their places in the list. */
const WITHOUT_PICTURE = 3;
/**
 * Counted from 0, so this is the prize with id 5. Seeding asks for ids 1 to 4 only; a refusal
 * there would stop it.
 */
const OUT_OF_STOCK = 4;

type Prize = (typeof PRIZES)[number] & { id: number; codeImage?: string };

export type ExchangeState = 'PENDING' | 'RECEIVED' | 'CANCELED';
/**
 * An exchange holds the prize itself, and the prize's threshold is the number of points it takes
 * up; no amount is stored apart.
 */
interface Exchange {
  id: number;
  owner: number;
  at: number;
  state: ExchangeState;
  prize: Prize;
}

/**
 * Keeps only the exchanges and the given points as state of its own; the other figures are worked
 * out from rides and wallet lines when asked for. It also hooks into driving.whenFinished, so
 * driving must exist before this runs.
 */
export function createRewards({ core, files, messages, accounts, vehicles, wallet, rides, driving }: World) {
  const exchanges: Exchange[] = [];
  const prizes: Prize[] = PRIZES.map((prize, index) => ({
    id: index + 1,
    ...prize,
    ...(index !== WITHOUT_PICTURE && { codeImage: files.drawn('prize', index) }),
  }));
  /** Points that the platform has given or taken beside the rides. */
  const given = new Map<number, number>();

  // The span includes from and leaves out to, so neighbouring days or months never count a ride
  // twice. Reading endedAt without a check relies on finishRide, which sets it together with
  // TERMINEE.
  function finished(driver: Account, from = 0, to = Infinity): Ride[] {
    const found = [];
    for (const ride of rides.all.values()) {
      const fits = ride.driver === driver.id && ride.status === 'TERMINEE';
      if (fits && ride.endedAt! >= from && ride.endedAt! < to) found.push(ride);
    }
    return found;
  }
  // Full price of the rides, before any reduction and with tolls and insurance in it; earned below
  // takes the driver's part of the same bill.
  const takings = (of: Ride[]) => of.reduce((sum, ride) => sum + rides.bill(ride).total, 0);
  const earned = (of: Ride[]) => of.reduce((sum, ride) => sum + rides.bill(ride).driver, 0);
  const bonuses = (driver: Account, since: number) =>
    wallet.lines
      .filter(line => line.owner === driver.id && line.title === BONUS && line.at >= since)
      .reduce((sum, line) => sum + line.amount, 0);
  // A pending exchange already counts, so points are gone once a prize is asked for, and a
  // cancelled one drops out of the sum by itself. With 400 given, 10 rides and a pending prize of
  // 300: 400 + 50 - 300 = 150.
  const points = (driver: Account) =>
    (given.get(driver.id) ?? 0) +
    finished(driver).length * POINTS_PER_RIDE -
    exchanges
      .filter(exchange => exchange.owner === driver.id && exchange.state !== 'CANCELED')
      .reduce((sum, exchange) => sum + exchange.prize.seuil_points, 0);

  const levelRecord = (level: (typeof LEVELS)[number], index: number): JsonObject => ({
    niveauObjectif: index + 1,
    coursesMinimales: level.rides,
    montantBonus: level.bonus,
    chiffreAffaireMinimum: level.takings,
  });
  const prizeRecord = (prize: Prize): JsonObject => ({ ...prize, image: files.address(prize.codeImage) });
  // Pages count from 1: page 2 of size 20 is places 20 to 39, and a page past the end is empty.
  const page = <T>(of: T[], number: number, size: number) => of.slice((number - 1) * size, number * size);

  /** Pays a bonus for each level that the day has reached and that is not paid yet. */
  driving.whenFinished.push(ride => {
    const driver = accounts.get(ride.driver);
    // The added millisecond lets the ride just ended count, since finished leaves out its upper
    // bound. Its status is already TERMINEE when this runs.
    const today = finished(driver, startOfDay(ride.endedAt!), ride.endedAt! + 1);
    const reached = LEVELS.filter(level => today.length >= level.rides && takings(today) >= level.takings);
    // Levels add up, less what the day has had: 14 rides with 7,200 in takings reach 500 + 1,000,
    // and with 500 paid before, 1,000 is due. With 6,500 in takings only the first level counts.
    const due = reached.reduce((sum, level) => sum + level.bonus, 0) - bonuses(driver, startOfDay(ride.endedAt!));
    if (due <= 0) return;
    // Dated by the ride, not by the clock: a seeded bonus booked as of now would show in today's
    // figures and be deducted from today's bonuses.
    wallet.book(driver, { amount: due, incoming: true, title: BONUS, way: 'PORTEFEUILLE', at: ride.endedAt });
    // A ride of the seeded past: nobody needs to be told.
    if (core.now() - ride.endedAt! > 1000) return;
    const text = `Bravo ! Objectif atteint : un bonus de <b>${due} FCFA</b> est sur votre portefeuille.`;
    messages.notify(driver.id, { kind: 'action_points', text });
  });

  return {
    points,
    kilometres: (driver: Account) => Math.round(finished(driver).reduce((sum, ride) => sum + ride.km, 0)),
    finishedRides: finished,
    earned,
    takings,
    dayFigures: (driver: Account): JsonObject => {
      const all = finished(driver);
      const today = finished(driver, startOfDay(core.now()));
      // The level shown goes by the number of rides alone: 9 rides lead to the second one. From 20
      // rides on nothing is found, and the last level stays.
      const next = LEVELS.findIndex(level => today.length < level.rides);
      const index = next < 0 ? LEVELS.length - 1 : next;
      // Rides without stars drop out here, so they don't pull the average down: 4, 5 and 5 give
      // 4.7.
      const stars = all.flatMap(ride => ride.stars ?? []);
      const total = stars.reduce((sum, count) => sum + count, 0);
      // A ride without a cancellation time falls back to 0, a day in 1970, and so is never
      // today's.
      const isToday = (at = 0) => dayOf(at) === dayOf(core.now());
      // Rides of other drivers belong here too, as a missed offer may have gone to somebody else.
      // The copy is an array because it is filtered twice, and an iterator would be used up after
      // the first pass.
      const others = [...rides.all.values()];
      return {
        nbreTotal: today.length,
        chiffreAffaire: takings(today),
        prime: bonuses(driver, startOfDay(core.now())),
        objectif: levelRecord(LEVELS[index]!, index),
        point_total: points(driver),
        course_annulee: others.filter(
          ride => ride.driver === driver.id && ride.cancelledBy === 'driver' && isToday(ride.cancelledAt),
        ).length,
        course_ignoree: others.filter(
          ({ offers, createdAt }) =>
            isToday(createdAt) && offers.some(offer => offer.driver === driver.id && offer.answer === 'missed'),
        ).length,
        course_terminee: today.length,
        total_etoile_recu: today.reduce((sum, { stars = 0 }) => sum + stars, 0),
        etoile_moyenne: stars.length ? Math.round((total / stars.length) * 10) / 10 : 0,
        maximum_etoile: 5,
        statusVokalo: true,
      };
    },
    monthFigures: (driver: Account, year: number): JsonObject[] => {
      const months = Array.from({ length: 12 }, (_, month) => {
        // In December month + 1 is 12, which Date carries over to January of the next year.
        const of = finished(driver, new Date(year, month).getTime(), new Date(year, month + 1).getTime());
        return { mois: month + 1, nbreTotal: of.length, chiffreAffaire: takings(of) };
      });
      // A year without rides gives an empty list; otherwise all twelve months come, the idle ones
      // with zeros.
      return months.some(({ nbreTotal }) => nbreTotal > 0) ? months : [];
    },
    // Weeks begin on Monday: getDay gives 0 on Sunday, which goes back 6 days, and 3 on Wednesday,
    // which goes back 2.
    weekBonus: (driver: Account) =>
      bonuses(driver, startOfDay(core.now()) - ((new Date(core.now()).getDay() + 6) % 7) * DAY),
    /** More is paid tomorrow; nothing is known of the days after it. */
    objectives: (driver: Account, day: string): JsonObject => {
      const type: VehicleClass | undefined = vehicles.drivenBy(driver)?.type;
      const tomorrow = dayOf(core.now() + DAY);
      // Days are compared as text, so day must have the form that dayOf gives.
      const levels = day < tomorrow ? LEVELS : day === tomorrow ? [...LEVELS, ...MORE_LEVELS] : [];
      // Levels get their numbers before the order is changed below, so five of them come as 3, 4,
      // 5, 1, 2 with each number still right.
      const records = levels.map(levelRecord);
      // The platform promises no order.
      return { type: type ?? '', objectifs: type ? [...records.slice(2), ...records.slice(0, 2)] : [] };
    },
    prizes: (number: number, size: number) => page(prizes, number, size).map(prizeRecord),
    // Sorted by time, because seeding does not add the exchanges of one day strictly in order.
    exchanges: (driver: Account, number: number, size: number) =>
      page(
        exchanges.filter(exchange => exchange.owner === driver.id).toSorted((a, b) => b.at - a.at),
        number,
        size,
      ).map(({ id, at, state, prize }) => ({
        id,
        dateEchange: iso(at),
        statutRecuperation: state,
        pointsUtilises: prize.seuil_points,
        lot: prizeRecord(prize),
      })),
    exchange: (driver: Account, id: unknown, more: Partial<Exchange> = {}) => {
      const prize = prizes.find(prize => prize.id === id) ?? refuse(404, 'Ce lot n’existe plus.');
      if (prize === prizes[OUT_OF_STOCK]) refuse(400, 'Ce lot est épuisé pour le moment.');
      // Nothing is deducted afterwards: the exchange stored below lowers points by being there.
      if (points(driver) < prize.seuil_points) refuse(400, 'Vous n’avez pas assez de points pour ce lot.');
      const made = { id: core.nextId(), owner: driver.id, at: core.now(), state: 'PENDING' as const };
      // Spread last, so that seeding can replace the state and time set above.
      exchanges.push({ ...made, prize, ...more });
    },
    // Moves only the given part, by the gap between wanted and present points. With 1,000 given,
    // 50 from rides and 300 spent he has 750; setting 100 makes given 350, and 350 + 50 - 300 =
    // 100.
    setPoints: (driver: Account, count: number) =>
      void given.set(driver.id, (given.get(driver.id) ?? 0) + count - points(driver)),
    /** The driver's last exchange that nobody has seen to; the points of a cancelled one come back. */
    settleExchange: (driver: Account, state: ExchangeState) => {
      // Last means last added, whatever its time says.
      const waiting = exchanges.findLast(exchange => exchange.owner === driver.id && exchange.state === 'PENDING');
      if (!waiting) refuse(404, 'Aucun échange n’est en attente.');
      waiting.state = state;
    },
  };
}
