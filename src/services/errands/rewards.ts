// What the driver has for their points.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { kind } from './kind';

/** All exchanges for a prize: the newest may stand on any page. */
async function exchangesOf(prize: number): Promise<unknown[]> {
  const prizes = new Map<unknown, number | undefined>();
  for (let page = 1, before = -1; prizes.size > before; page++) {
    before = prizes.size;
    const exchanges = await repository.asWritten('getHistoriqueForLotGamification', { page });
    for (const { id, lot } of exchanges) prizes.set(id, lot?.id);
  }
  return [...prizes.keys()].filter(id => prizes.get(id) === prize);
}

export const exchange = kind({
  name: 'rewards.exchange',
  // The driver has their points also while the platform cannot list what they had for others.
  prepare: ({ lotId }) =>
    exchangesOf(lotId).catch((error: unknown) => {
      if (error instanceof HttpFailure && error.status === undefined) throw error;
      return undefined;
    }),
  call: ({ lotId }: { lotId: number; name: string }) => repository.echangerPointLot({ lotId }),
  async find({ lotId }, known) {
    const isThere = (await exchangesOf(lotId)).some(id => !known?.includes(id));
    if (isThere && !known) throw new Error('It may be an earlier exchange');
    return isThere;
  },
  thing: ({ name }) => t('Échange contre « {name} »', { name }),
});
