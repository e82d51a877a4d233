// Opens what other apps of the phone take care of: calls, mails, maps and pages.
import { readAddress } from '../lib/address';

interface Links {
  /** Fails for an address that no app should be handed; the browser does not tell whether one was found. */
  open(address: string): void;
}

const allowed = ['https:', 'http:', 'tel:', 'mailto:', 'geo:'];

/** The whole address; fails as `open` does. */
export function checkedAddress(address: string): URL {
  const url = readAddress(address, location.href);
  if (!url || (!allowed.includes(url.protocol) && url.origin !== location.origin)) {
    throw new Error(`Could not launch ${address}`);
  }
  return url;
}

export const links: Links = {
  open(address) {
    const url = checkedAddress(address);
    const link = document.createElement('a');
    link.href = url.href;
    link.rel = 'noopener noreferrer';
    if (url.protocol.startsWith('http')) link.target = '_blank';
    link.click();
  },
};
