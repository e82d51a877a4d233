// What a taxi ride is: who, from where to where, for how much, and each moment of its life.
import { MINUTE } from '../core';
import type { Place } from '../places';
import type { VehicleClass } from '../../../src/lib/vehicles';

export type RideStatus =
  | 'ATTENTE'
  | 'ACCEPTEE'
  | 'PROXIMITE'
  | 'ENCOURS'
  | 'PAUSE'
  | 'TERMINEE'
  | 'ANNULEE'
  | 'EXPIREE';

/** One driver is asked; `open` until he answers, the ride is gone or the time is up. */
export interface Offer {
  driver: number;
  notice: string;
  answer: 'open' | 'accepted' | 'declined' | 'missed';
}

export interface Ride {
  id: number;
  status: RideStatus;
  type: VehicleClass;
  hourly: boolean;
  /** Absent for a street pickup. */
  passenger?: number;
  driver?: number;
  vehicle?: number;
  from: Place;
  to: Place;
  km: number;
  approachKm: number;
  cash: boolean;
  reduction: number;
  tolls: number;
  sponsored: boolean;
  forSomebodyElse: boolean;
  /** The contact of the ride itself, where it is not the passenger's. */
  dialling?: string;
  phone?: string;
  offers: Offer[];
  createdAt: number;
  /** The driver has announced his arrival: the paid waiting runs. */
  waitingSince?: number;
  startedAt?: number;
  endedAt?: number;
  cancelledAt?: number;
  cancelledBy?: 'driver' | 'passenger';
  pauses: { start: number; end?: number }[];
  pauseRequested: boolean;
  /** The chosen time of a planned ride; it becomes the driver's current ride when he sets off. */
  plannedFor?: number;
  setOff: boolean;
  reminder?: string;
  /** Where a street pickup has been driven. */
  trace: { lat: number; lng: number; head: number }[];
  stars?: number;
  /** The PDF invoices that the app has sent. */
  invoices: string[];
}

export interface RideOptions {
  type?: VehicleClass;
  cash?: boolean;
  hourly?: boolean;
  /** When the passenger wants to leave, if not now. */
  plannedFor?: number;
  reduction?: number;
  tolls?: number;
  /** The contact of the person the ride is for, when it is not the passenger. */
  contact?: { dialling: string; phone: string };
  /** The drivers who are asked; by default everybody who is online, free and near enough. */
  drivers?: number[];
}

export const REMINDER_TIME = 30 * MINUTE;
export const UNDER_WAY: readonly RideStatus[] = ['ACCEPTEE', 'PROXIMITE', 'ENCOURS', 'PAUSE'];
export const PENALTY = 100;
export const FREE_CANCELLATIONS = 3;

export const seconds = (from: number, to: number) => Math.max(0, Math.floor((to - from) / 1000));
