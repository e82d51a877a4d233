// How times, days, prices and ids are written where screens share a form.
import { metresBetween } from './distance';
import type { Place } from './distance';
import { Stamp } from './stamp';
import { today } from './today';
import { t } from './translation';

/** No line begins with the "?" that French sets apart, or with the ">" of a way through the settings. */
export const bindMarks = (text: string): string => text.replaceAll(/ (?=[?!:;»>])|(?<=«) /g, '\u00a0');

/** The whole part of a number, with two digits at least: "05" */
export const twoDigits = (value: number): string => String(Math.trunc(value)).padStart(2, '0');

/** Hours, minutes and seconds with two digits each; the hours go on counting beyond a day. */
const clock = (seconds: number, between: string) => {
  const whole = Math.max(0, Math.trunc(seconds));
  return [whole / 3600, (whole / 60) % 60, whole % 60].map(twoDigits).join(between);
};

/** 3909 seconds: "01:05:09" */
export const formatTime = (seconds: number): string => clock(seconds, ':');
/** 3,909,000 ms: "01 : 05 : 09 " */
export const formatDuration = (ms: number): string => `${clock(ms / 1000, ' : ')} `;
/** What is left of some minutes: "04:59" */
export const countdownText = (seconds: number): string => `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`;
/** The time from one moment to another: "01:05:09" */
export const differenceEnHeuresMinutesSecondes = (from: Stamp, to: Stamp): string =>
  clock((to.instant - from.instant) / 1000, ':');

/** "05/03/2025", by the day that is written. */
export const fullDay = (date: Stamp): string =>
  date.format('fr-FR', { day: '2-digit', month: '2-digit', year: 'numeric' });
/** Reads such a text; a day or month beyond its range rolls over. None where it is no date. */
export function readFullDay(text: string): Stamp | undefined {
  const parts = text.split('/').map(part => (/^\s*\d+\s*$/.test(part) ? Number(part) : NaN));
  const [day = NaN, month = NaN, year = NaN] = parts;
  const date = Stamp.of(year, month, day);
  return parts.length === 3 && Number.isFinite(date.ms) ? date : undefined;
}

/** "Aujourd'hui" or "Demain", by the day that is written; nothing for any other. */
function nearDay(date: Stamp): string | undefined {
  if (date.sameDay(today())) return t("Aujourd'hui");
  return date.sameDay(today().addDays(1)) ? t('Demain') : undefined;
}
/** "Aujourd'hui", "Demain" or "05/03/2025" */
export const dateStringText = (date: Stamp): string => nearDay(date) ?? fullDay(date);
/** "5/03/2025" */
export const dayText = (date: Stamp): string =>
  `${date.day}/${date.format('fr-FR', { month: '2-digit', year: 'numeric' })}`;
/** Stands above the records of a day: "Aujourd'hui", "Demain" or "5/03/2025". */
export const dayHeader = (date: Stamp): string => nearDay(date) ?? dayText(date);

/** When a ride begins, by the phone's clock: "Départ immédiat" or "Planifiée Demain à 14:30". */
export function departureText(isPlanned: boolean, chosen: Stamp | undefined): string {
  const at = chosen?.toLocal();
  if (!at) return isPlanned ? t('Planifiée') : t('Départ immédiat');
  return `${isPlanned ? `${t('Planifiée')} ` : ''}${dateStringText(at)} ${t('à')} ${at.toTime()}`;
}

interface NameForm {
  between?: string;
  /** Whether the initial is written large, however the last name begins. */
  isCapital?: boolean;
  /** How much of the first name is written. */
  longest?: number;
}
/** A person as a driver reads it: "Afi  D.", or the first name alone. */
export function shortName(firstname = '', lastname = '', form: NameForm = {}): string {
  const { between = '  ', isCapital = false, longest = Infinity } = form;
  const initial = lastname.slice(0, 1);
  const names = [firstname.slice(0, longest), initial && `${isCapital ? initial.toUpperCase() : initial}.`];
  // Each further line would push the buttons below it out of sight.
  return names
    .filter(Boolean)
    .join(between)
    .replace(/[\r\n\u2028\u2029]+/g, ' ');
}

/** A number that may have decimals, always with one at least: 12 gives "12.0", 2.35 "2.35". */
export const realText = (value: number): string => (Number.isInteger(value) ? `${value}.0` : String(value));

/** An amount without what a sum leaves behind its decimals: 581.6700000000001 gives 581.67. */
export const roundAmount = (amount: number): number => Math.round(amount * 100) / 100;
/** "581.67 fcfa" */
export const fcfa = (amount: number): string => `${roundAmount(amount)} fcfa`;
/** What an amount may hold while it is typed: its decimals would count as francs if their comma went first. */
export const amountText = (text: string): string => text.replace(/[^\d\s.,]/g, '');
/**
 * The whole francs of an amount as people write or paste it, in plain digits: "1 500,00 FCFA" and "1.500" give "1500". Nobody but a
 * computer writes seven decimals.
 */
export const francsIn = (text: string): string => text.replace(/[.,](\d{1,2}|\d{7,})(?=\D*$)/, '').replace(/\D/g, '');

/** "1 siège" or "3 sièges" */
export const seatsText = (count: number): string => `${count} ${count > 1 ? t('sièges') : t('siège')}`;

/** What a passenger pays for a detour between two places. */
export const getPrice = (from: Place, to: Place): string => (metresBetween(from, to) >= 21_000 ? '1000f' : '500f');
/** A carpool trip's driver sees the price as published, everybody else what they pay. */
export const buildPriceCovoiturage = (viewer?: number, driver?: number, published?: number, price?: number): string =>
  fcfa((viewer === driver ? published : price) ?? 0);

/** The beginning of a text, without half a character at its end. */
export const couperTexteAvecTailleMax = (text: string, max: number): string =>
  text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '');
export const maskDigits = (text: string): string => text.replace(/\d/g, '*');
/** An id as public links carry it: 42 gives "NDI". */
export const encodeId = (id: number): string => btoa(String(id)).replaceAll('=', '');
