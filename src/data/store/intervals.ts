// What hangs on how long ago something was: uploads of the position, the reminder of a low wallet, money on its way into it.
import { Stamp } from '../../lib/stamp';
import { clock } from '../../phone/clock';
import { read, write } from './keys';

const day = 86_400_000;

/** Due without a date, within a day of it, and again from four days after it on. */
export function isReminderDue(date: Stamp | undefined, now = Stamp.local()): boolean {
  if (!date) return true;
  const days = Math.trunc((now.ms - date.ms) / day);
  return days === 0 || days >= 4;
}

async function fetchCreditWalletReminDate(): Promise<Stamp | undefined> {
  const text = await read('credit_wallet_remin');
  const date = text === undefined ? undefined : Stamp.parse(text);
  if (text !== undefined && !date) console.warn('The date of the wallet reminder cannot be read and counts as none.');
  return date;
}

export const intervals = {
  /** One throttle for all that upload the position, in every context; a clock put back does not stop them. */
  shouldUpdatePosition: async () => Math.abs(clock.now() - ((await read('last_execution_time')) ?? 0)) >= 30_000,
  updateLastExecutionTime: () => write('last_execution_time', clock.now()),

  /** Puts the reminder off by four days. */
  saveCreditWalletReminDate: () => write('credit_wallet_remin', Stamp.local().addDays(4).toIso().replace('T', ' ')),
  fetchCreditWalletReminDate,
  checkCreditWalletReminDate: async () => isReminderDue(await fetchCreditWalletReminDate()),

  /** A driver who pays by phone has yet to type their PIN, for which the phone may close the app. */
  awaitMoney: () => write('money_awaited', clock.now()),
  isMoneyAwaited: async () => Math.abs(clock.now() - ((await read('money_awaited')) ?? 0)) < 300_000,
};
