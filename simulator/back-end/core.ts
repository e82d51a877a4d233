// What every part of the simulated platform shares: clock, chance, numbers, refusals and the way to tell somebody something.
import type { Documents } from '../documents/documents';
import { Stamp } from '../../src/lib/stamp';

export type { Json, JsonObject } from '../../src/records/codec';

export interface Services {
  documents: Pick<Documents, 'add' | 'set' | 'get' | 'update' | 'find' | 'reset'>;
  /** A push message to the phones of a user: the two texts of its data, and what the phone itself shows. */
  push(user: number, data: { type_alert: string; data: string }, notification?: { title: string; body: string }): void;
  /** A code "sent" by SMS, WhatsApp or e-mail. */
  code(phone: string, code: string): void;
  /** Milliseconds since the epoch. */
  now(): number;
}

/** A call that the platform turns down, with its reason for the person who made it. */
export class Refusal extends Error {
  override readonly name = 'Refusal';
  readonly status: number;
  constructor(status: number, message: string) {
    super(message);
    this.status = status;
  }
}
export function refuse(status: number, message: string): never {
  throw new Refusal(status, message);
}
/** The reply of a call that has worked and has nothing to tell. */
export const done = { Done: true };

/** Chance that comes out the same in every run. */
export function createRandom(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    /** A whole number from `low` to `high`, both included. */
    between: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    chance: (share: number) => next() < share,
    pick: <T>(from: readonly T[]): T => from[Math.floor(next() * from.length)]!,
  };
}

export type Core = ReturnType<typeof createCore>;

export function createCore(services: Services) {
  let lastId = 10_000;
  return {
    services,
    now: () => services.now(),
    random: createRandom(229),
    nextId: () => (lastId += 1),
    /** Where the pictures and files of records are found; set from the address that clients use. */
    address: 'http://localhost/api',
  };
}

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export const iso = (at: number): string => new Date(at).toISOString();
export const isoOrNone = (at: number | undefined) => (at === undefined ? null : iso(at));
/** "2026-03-01", as the clock on the wall has it. */
export const dayOf = (at: number) => Stamp.local(at).toDay();
export const startOfDay = (at: number) => Stamp.local(at).startOfDay().instant;
