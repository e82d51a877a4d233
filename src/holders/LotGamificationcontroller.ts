// The prizes to be had for points, and the exchanges that the driver has made.
import { repository } from '../data/repository';
import { PagedList } from '../flow/paged-list';

export const lotGamificationcontroller = {
  lotGamifications: new PagedList(page => repository.getLotGamification({ page })),
  historiqueForLotGamifications: new PagedList(page => repository.getHistoriqueForLotGamification({ page })),
};
