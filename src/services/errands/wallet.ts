// The driver's money: what goes into the wallet by phone, and what they have paid out.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { kind } from './kind';

type Body<C extends (body: any) => unknown> = Parameters<C>[0];
export type TopUp =
  | ({ way: 'momo' } & Body<typeof repository.creditWalletByMoMo>)
  | ({ way: 'tmoney' } & Body<typeof repository.creditWalletByTmoney>);

/** The platform has answered, and the operator has said no. */
const refuse = (way: string): never => {
  throw new HttpFailure(`A payment by ${way}`, 402);
};

async function pay({ way, ...body }: TopUp): Promise<void> {
  if (way === 'momo') {
    const { status } = await repository.creditWalletByMoMo(body as Body<typeof repository.creditWalletByMoMo>);
    if (status !== 200) refuse(way);
  } else {
    const { result } = await repository.creditWalletByTmoney(body);
    if ((result?.status || 'ERROR') === 'ERROR') refuse(way);
  }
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
