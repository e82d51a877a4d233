// What a ride costs, and how the money is shared: every amount in whole francs, every price payable in coins of 25.
import type { VehicleClass } from '../../../src/lib/vehicles';

interface Fare {
  base: number;
  km: number;
  /** A whole minute of waiting or pause. */
  minute: number;
  /** An hour of a ride booked by the hour. */
  hour: number;
  insurance: number;
}
const FARES: Record<VehicleClass, Fare> = {
  ZEM: { base: 100, km: 60, minute: 25, hour: 1500, insurance: 25 },
  TRICYCLE: { base: 200, km: 90, minute: 25, hour: 2000, insurance: 25 },
  FLEX: { base: 400, km: 150, minute: 25, hour: 3000, insurance: 50 },
  BASIC: { base: 500, km: 175, minute: 50, hour: 3500, insurance: 50 },
  CONFORT: { base: 700, km: 225, minute: 50, hour: 4500, insurance: 50 },
  VIP: { base: 1200, km: 350, minute: 100, hour: 7500, insurance: 100 },
  BUS: { base: 2500, km: 500, minute: 100, hour: 12_000, insurance: 200 },
};
/** Kilometres to the pickup point that are not paid for. */
const FREE_APPROACH = 1;

export const PASSENGER_SHARE = 5;
export const DRIVER_SHARE = 10;
export const SPONSOR_SHARE = 1;

interface Fared {
  type: VehicleClass;
  hourly: boolean;
  /** With the passenger on board, in kilometres. */
  km: number;
  /** To the pickup point, in kilometres. */
  approachKm: number;
  /** Whole seconds. */
  waited: number;
  pauses: number[];
  driven: number;
  tolls: number;
  reduction: number;
  sponsored: boolean;
}

export type Bill = ReturnType<typeof billOf>;

const coins = (amount: number) => Math.round(amount / 25) * 25;
const percent = (share: number, amount: number) => Math.round((amount * share) / 100);
const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);

export const pauseCost = (type: VehicleClass, seconds: number) => Math.floor(seconds / 60) * FARES[type].minute;

export function billOf(ride: Fared) {
  const fare = FARES[ride.type];
  const approach = coins(Math.max(0, ride.approachKm - FREE_APPROACH) * fare.km * 0.5);
  const waiting = pauseCost(ride.type, ride.waited);
  const pauses = sum(ride.pauses.map(seconds => pauseCost(ride.type, seconds)));
  const distance = ride.hourly ? 0 : coins(fare.base + fare.km * ride.km);
  // By started quarters of an hour, the first hour always whole.
  const time = ride.hourly ? coins((fare.hour * Math.max(4, Math.ceil(ride.driven / 900))) / 4) : 0;
  const { insurance } = fare;
  const total = approach + waiting + pauses + distance + time + insurance + ride.tolls;
  // A reduction is the platform's gift: it never lowers what the driver gets.
  const reduction = Math.min(ride.reduction, total);
  // Tolls and insurance only pass through.
  const shared = total - insurance - ride.tolls;
  const fromPassenger = percent(PASSENGER_SHARE, shared);
  const fromDriver = percent(DRIVER_SHARE, shared - fromPassenger);
  const toSponsor = ride.sponsored ? percent(SPONSOR_SHARE, shared - fromPassenger) : 0;
  const platform = fromPassenger + fromDriver + toSponsor;
  const tax = Math.round((platform * 18) / 118);
  return {
    approach,
    waiting,
    pauses,
    distance,
    time,
    insurance,
    tolls: ride.tolls,
    total,
    reduction,
    /** What the passenger pays. */
    paid: total - reduction,
    fromPassenger,
    fromDriver,
    toSponsor,
    /** Value-added tax that the platform's commission holds, and that commission without it. */
    tax,
    commission: platform - tax,
    driver: total - insurance - platform,
  };
}
