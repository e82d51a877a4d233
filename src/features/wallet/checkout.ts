// Begins a payment at the vendor's, where the driver then makes it.
import { repository } from '../../data/repository';
import { readAddress } from '../../lib/address';

/** An address that runs nothing in the app's own name. */
function isSafe(address: string | undefined): address is string {
  const url = readAddress(address ?? '');
  return url !== undefined && (url.protocol === 'https:' || url.origin === location.origin);
}

/** Gives the address of the checkout. */
export async function beginCheckout(order: Parameters<typeof repository.creditWalletByFedaPay>[0]): Promise<string> {
  const { Done, url } = await repository.creditWalletByFedaPay(order);
  if (Done && isSafe(url)) return url;
  throw new Error('A payment without its checkout');
}
