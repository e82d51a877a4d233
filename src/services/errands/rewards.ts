// What the driver has for their points.
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { kind } from './kind';

/** The newest exchanges for a prize. */
async function exchangesOf(prize: number): Promise<unknown[]> {
  const exchanges = await repository.getHistoriqueForLotGamification({ page: 1 });
  return exchanges.filter(({ lot }) => lot?.id === prize).map(({ id }) => id);
}

export const exchange = kind({
  name: 'rewards.exchange',
  prepare: ({ lotId }) => exchangesOf(lotId),
  call: ({ lotId }: { lotId: number; name: string }) => repository.echangerPointLot({ lotId }),
  find: async ({ lotId }, known: unknown[]) => (await exchangesOf(lotId)).some(id => !known.includes(id)),
  thing: ({ name }) => t('Échange contre « {name} »', { name }),
});
