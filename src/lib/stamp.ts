// A date-time that keeps what was written: its clock fields, its UTC mark and its microseconds.

const pattern =
  /^(\d{4})-?(\d\d)-?(\d\d)(?:[T ](\d\d):?(\d\d)(?::?(\d\d)(?:[.,](\d+))?)?(?:\s?(Z|z|[+-]\d\d(?::?\d\d)?))?)?$/;
const day = 86_400_000;
const pad = (value: number, digits = 2) => String(value).padStart(digits, '0');
const formatters = new Map<string, Intl.DateTimeFormat>();

export class Stamp {
  /** The written clock fields, counted as if they were UTC, so that the phone's zone never takes part. */
  readonly ms: number;
  readonly utc: boolean;
  /** Microseconds beyond the millisecond, 0 to 999. */
  readonly us: number;

  constructor(ms: number, utc = false, us = 0) {
    this.ms = ms;
    this.utc = utc;
    this.us = us;
  }

  /** The given instant as the phone's clock shows it. */
  static local(at: Date | number = Date.now()): Stamp {
    const date = new Date(at);
    return new Stamp(date.getTime() - date.getTimezoneOffset() * 60_000);
  }

  /** A local date-time from its parts; months count from 1, and values beyond their range roll over. */
  static of(year: number, month: number, date: number, hour = 0, minute = 0, second = 0): Stamp {
    return new Stamp(Date.UTC(year, month - 1, date, hour, minute, second));
  }

  /** Reads ISO-8601 text; undefined when it is none. */
  static parse(text: string): Stamp | undefined {
    const found = pattern.exec(text.trim());
    if (!found) return undefined;
    const [year, month, date, hour, minute, second] = found.slice(1, 7).map(part => Number(part ?? 0)) as number[];
    const fraction = (found[7] ?? '').padEnd(6, '0');
    // Some back ends mean "never" by a day of the year 1, which Date.UTC takes for 1901.
    const read = new Date(Date.UTC(2000, month! - 1, date, hour, minute, second, Number(fraction.slice(0, 3))));
    read.setUTCFullYear(year!);
    const kept =
      read.getUTCMonth() + 1 === month && read.getUTCDate() === date && hour! < 24 && minute! < 60 && second! < 60;
    if (!kept) return undefined;
    const zone = found[8];
    const sign = zone?.startsWith('-') ? -1 : 1;
    const offset =
      zone && !/z/i.test(zone)
        ? sign * (Number(zone.slice(1, 3)) * 60 + Number(zone.slice(-2)) * (zone.length > 3 ? 1 : 0))
        : 0;
    return new Stamp(read.getTime() - offset * 60_000, zone !== undefined, Number(fraction.slice(3, 6)));
  }

  get year() {
    return new Date(this.ms).getUTCFullYear();
  }
  get month() {
    return new Date(this.ms).getUTCMonth() + 1;
  }
  get day() {
    return new Date(this.ms).getUTCDate();
  }
  get hour() {
    return new Date(this.ms).getUTCHours();
  }
  get minute() {
    return new Date(this.ms).getUTCMinutes();
  }
  /** 1 for Monday to 7 for Sunday. */
  get weekday() {
    return new Date(this.ms).getUTCDay() || 7;
  }

  /** Milliseconds since the epoch: a moment that two stamps of different kinds can be compared by. */
  get instant(): number {
    // Without its "Z" the phone reads a text by its own clock.
    return this.utc ? this.ms : Date.parse(new Date(this.ms).toISOString().slice(0, -1));
  }

  /** The same moment as the phone's clock shows it. */
  toLocal(): Stamp {
    return this.utc ? new Stamp(Stamp.local(this.ms).ms, false, this.us) : this;
  }
  toUtc(): Stamp {
    return this.utc ? this : new Stamp(this.instant, true, this.us);
  }

  add(ms: number): Stamp {
    return new Stamp(this.ms + ms, this.utc, this.us);
  }
  addDays(days: number): Stamp {
    return this.add(days * day);
  }
  /** Midnight of the same written day. */
  startOfDay(): Stamp {
    return new Stamp(Math.floor(this.ms / day) * day, this.utc);
  }
  sameDay(other: Stamp): boolean {
    return Math.floor(this.ms / day) === Math.floor(other.ms / day);
  }

  /** "2026-03-01" */
  toDay(): string {
    return `${pad(this.year, 4)}-${pad(this.month)}-${pad(this.day)}`;
  }
  /** "14:05" */
  toTime(): string {
    return `${pad(this.hour)}:${pad(this.minute)}`;
  }
  toIso(): string {
    return new Date(this.ms).toISOString().slice(0, 23) + (this.us ? pad(this.us, 3) : '') + (this.utc ? 'Z' : '');
  }

  /** Written fields in words: `{ month: 'short' }` gives "déc.", `{ weekday: 'long' }` "mercredi". */
  format(locale: string, parts: Intl.DateTimeFormatOptions): string {
    const key = locale + JSON.stringify(parts);
    let formatter = formatters.get(key);
    if (!formatter) formatters.set(key, (formatter = new Intl.DateTimeFormat(locale, { ...parts, timeZone: 'UTC' })));
    return formatter.format(this.ms);
  }
}
