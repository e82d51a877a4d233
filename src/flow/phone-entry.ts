// A phone number as the driver types it, with the country that its dialling code comes from.
import { makeAutoObservable, observableRef } from 'mobx';
import { countryList, findCountry, getCountryByPhoneCode, HOME_CODE as home, type Country } from '../lib/countries';
import { t } from '../lib/translation';
import { simCountry } from '../phone/sim-country';
import { Entry } from './entry';
import type { Page } from './page';

/** The dialling code of the SIM's country, or Benin's when the phone does not tell one that we know. */
async function getSimCountryCode(): Promise<string> {
  try {
    const code = await simCountry.code();
    return countryList.find(({ isoCode }) => isoCode === code)?.phoneCode ?? home;
  } catch (error) {
    console.warn('Error getting SIM country code: ', error);
    return home;
  }
}

interface Start {
  /** As the back end gives it, "+229"; one that is in no list goes back unchanged. */
  indicatif?: string | undefined;
  number?: string | undefined;
  check?: (text: string) => string | undefined;
}

/** How a whole number begins that is written for calls from abroad: "+229 01 61 00 00 01", as other apps copy it, or "00229…". */
const ABROAD = /^\s*(?:\+|00)(?=(?:\D*\d){11})/;

export class PhoneEntry {
  /** The dialling code without its "+". */
  code: string;
  /** None where the code is in no list. */
  country: Country | undefined;
  readonly number: Entry;
  #picked: boolean;

  constructor({ indicatif = '', number = '', ...rules }: Start = {}) {
    const code = indicatif.replaceAll('+', '');
    this.#picked = code !== '';
    this.code = code || home;
    this.country = findCountry(this.code);
    this.number = new Entry({ ...rules, start: number, format: text => this.#withoutCode(text) });
    makeAutoObservable(this, { country: observableRef, number: false }, { autoBind: true });
  }

  /** Such a code picks its country: left in the number it would go out twice. */
  #withoutCode(typed: string): string {
    // Other apps copy marks along that nobody sees.
    const text = typed.replace(/\p{Cf}/gu, '');
    const [start] = ABROAD.exec(text) ?? [''];
    const rest = text.slice(start.length);
    const country = start && countryList.find(({ phoneCode }) => rest.startsWith(phoneCode));
    if (!country) return text;
    const { length } = country.phoneCode;
    // Whoever begins to write "+229" in front of "01 61 00 00 01" does not mean "+20".
    const before = this.number.text;
    if (before.startsWith(start) && before.endsWith(rest.slice(length - 1))) return text;
    this.pick(country);
    return rest.slice(length).trimStart();
  }

  /** The dialling code as the back end takes it: "+229". */
  get indicatif(): string {
    return `+${this.code}`;
  }

  /** What is wrong with a number of Benin that lacks its first two digits; judged as typed, blanks included. */
  get prefixFault(): string | undefined {
    const lacks = this.code === home && !this.number.text.startsWith('01');
    return lacks ? t('Veuillez rajouter 01 devant le numéro de téléphone') : undefined;
  }

  /** As one text, to be kept on the phone; a country that the driver has not picked is no part of it. */
  get text(): string {
    return JSON.stringify([this.#picked ? this.code : '', this.number.text]);
  }
  type(text: string): void {
    const [code, number] = JSON.parse(text) as [string, string];
    const country = findCountry(code);
    if (country) this.pick(country);
    this.number.type(number);
  }

  pick(country: Country, byDriver = true): void {
    this.#picked = byDriver;
    this.country = country;
    this.code = country.phoneCode;
  }

  /** Begins with the country of the SIM, unless a code was given, or the driver was faster or has left. */
  async followSim(page: Page): Promise<void> {
    const code = await getSimCountryCode();
    if (page.open && !this.#picked) this.pick(getCountryByPhoneCode(code), false);
  }
}
