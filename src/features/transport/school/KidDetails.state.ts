// One child's record, as long as its page is open.
import { repository } from '../../../data/repository';
import { saying, signInAgain } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { t } from '../../../lib/translation';
import type { KidData } from '../../../records/school';

export class _KidDetailsState {
  readonly kid: Reading<KidData>;

  constructor(page: Page<'KidDetails'>) {
    const tell = saying(t('Une erreur est survenue. Veuillez réessayer.'));
    let isTold = false;
    this.kid = new Reading(page, () =>
      repository.getChildById({ id: page.needs.child }).catch((error: unknown) => {
        // The next tries are the app's own.
        if (page.open && !isTold) void tell(error);
        isTold = true;
        signInAgain(error);
        throw error;
      }),
    );
  }

  openPhoto(address: string): void {
    void nav.push('PhotoViewer', { address, isKept: false });
  }
}
