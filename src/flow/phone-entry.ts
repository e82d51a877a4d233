// A phone number as the driver types it, with the country that its dialling code comes from.
import { makeAutoObservable, observableRef } from 'mobx';
import { countryList, getCountryByPhoneCode, type Country } from '../lib/countries';
import { t } from '../lib/translation';
import { simCountry } from '../phone/sim-country';
import { Entry } from './entry';
import type { Page } from './page';

const home = '229';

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

export class PhoneEntry {
  country = getCountryByPhoneCode(home);
  readonly number = new Entry();
  #picked = false;

  constructor() {
    makeAutoObservable(this, { country: observableRef, number: false }, { autoBind: true });
  }

  /** The dialling code as the back end takes it: "+229". */
  get indicatif(): string {
    return `+${this.country.phoneCode}`;
  }

  /** What is wrong with a number of Benin that lacks its first two digits; judged as typed, blanks included. */
  get prefixFault(): string | undefined {
    const lacks = this.country.phoneCode === home && !this.number.text.startsWith('01');
    return lacks ? t('Veuillez rajouter 01 devant le numéro de téléphone') : undefined;
  }

  pick(country: Country): void {
    this.#picked = true;
    this.country = country;
  }

  /** Begins with the country of the SIM, unless the driver was faster or has left. */
  async followSim(page: Page): Promise<void> {
    const code = await getSimCountryCode();
    if (page.open) this.suggest(getCountryByPhoneCode(code));
  }
  private suggest(country: Country): void {
    if (!this.#picked) this.country = country;
  }
}
