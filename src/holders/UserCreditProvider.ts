// The phone number that a top-up by mobile money is paid from: the driver's own to begin with.
import { makeAutoObservable, observableRef } from 'mobx';
import type { Page } from '../flow/page';
import { PhoneEntry } from '../flow/phone-entry';
import { findCountry, HOME_CODE } from '../lib/countries';
import { session } from '../services/session';

class UserCreditProvider {
  phone = new PhoneEntry();

  constructor() {
    makeAutoObservable(this, { phone: observableRef }, { autoBind: true });
  }

  /** For a question on this page: what was typed for the last one is gone. */
  initData(page: Page): void {
    const { tel = '', indicatifTel } = session.user ?? {};
    const code = indicatifTel?.replace('+', '') || undefined;
    const isShort = tel.trim() !== '' && !tel.trim().startsWith('01');
    const number = isShort && (code ?? HOME_CODE) === HOME_CODE ? `01${tel.trim()}` : tel;
    this.phone = new PhoneEntry({ number, indicatif: findCountry(code) && code });
    if (!code) void this.phone.followSim(page);
  }
}

export const userCreditProvider = new UserCreditProvider();
