// The ways to top up the wallet, and the one that fits the driver's phone number.

export type Way = 'momo' | 'tmoney' | 'fedapay' | 'stripe';

/** By the first two digits after "01", which older numbers lack. */
const operators = {
  momo: '42 46 50 51 52 53 54 56 57 59 61 62 66 67 69 90 91 92 93 96 97',
  fedapay: '45 55 58 60 63 64 65 68 94 95 98 99 40 41 43 44 47',
} as const;

export function wayOf(tel = ''): Way | undefined {
  const prefix = /^(?:01)?(\d\d)/.exec(tel.trim())?.[1];
  const found = Object.entries(operators).find(([, prefixes]) => prefix && prefixes.split(' ').includes(prefix));
  return found?.[0] as Way | undefined;
}
