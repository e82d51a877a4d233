// The driver's money: what goes into the wallet by phone, and what they have paid out.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { kind } from './kind';

type Body<C extends (body: any) => unknown> = Parameters<C>[0];
export type TopUp =
  | ({ way: 'momo' } & Body<typeof repository.creditWalletByMoMo>)
  | ({ way: 'fedapay' } & Body<typeof repository.creditWalletByFedaPay>)
  | ({ way: 'tmoney' } & Body<typeof repository.creditWalletByTmoney>);

/** An address that runs nothing in the app's own name. */
function isSafe(address: string | undefined): address is string {
  const url = address !== undefined && URL.canParse(address) && new URL(address);
  return url !== false && (url.protocol === 'https:' || url.origin === location.origin);
}
/** The platform has answered, and the operator has said no. */
const refuse = (way: string): never => {
  throw new HttpFailure(`A payment by ${way}`, 402);
};

/** Gives the address of the vendor's checkout, if there is one. */
async function pay({ way, ...body }: TopUp): Promise<string | undefined> {
  if (way === 'momo') {
    const { status } = await repository.creditWalletByMoMo(body as Body<typeof repository.creditWalletByMoMo>);
    if (status !== 200) refuse(way);
  } else if (way === 'tmoney') {
    const { result } = await repository.creditWalletByTmoney(body);
    if ((result?.status || 'ERROR') === 'ERROR') refuse(way);
  } else {
    const { Done, url } = await repository.creditWalletByFedaPay(body as Body<typeof repository.creditWalletByFedaPay>);
    return Done && isSafe(url) ? url : refuse(way);
  }
  return undefined;
}

export const topUp = kind({
  name: 'wallet.topUp',
  call: pay,
  thing: ({ montant: amount }) => t('Demande de recharge de {amount} FCFA', { amount }),
});

export const withdrawal = kind({
  name: 'wallet.withdrawal',
  call: (given: { montant: number }) => repository.demandeRetrait(given),
  thing: ({ montant: amount }) => t('Demande de retrait de {amount} FCFA', { amount }),
});
