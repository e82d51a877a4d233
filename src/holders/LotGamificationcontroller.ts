// The prizes to be had for points, and the exchanges that the driver has made.
import { repository } from '../data/repository';
import { PagedList } from '../flow/paged-list';
import { session } from '../services/session';

export class LotGamificationcontroller {
  readonly lotGamifications = new PagedList(page => repository.getLotGamification({ page }));
  readonly historiqueForLotGamifications = new PagedList(page => repository.getHistoriqueForLotGamification({ page }));

  constructor() {
    session.whenEnding(() => {
      this.lotGamifications.reset();
      this.historiqueForLotGamifications.reset();
    });
  }
}

export const lotGamificationcontroller = new LotGamificationcontroller();
