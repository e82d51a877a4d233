// What the driver has for their points.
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
  prepare: ({ lotId }) => exchangesOf(lotId),
  call: ({ lotId }: { lotId: number; name: string }) => repository.echangerPointLot({ lotId }),
  find: async ({ lotId }, known: unknown[]) => (await exchangesOf(lotId)).some(id => !known.includes(id)),
  thing: ({ name }) => t('Échange contre « {name} »', { name }),
});
