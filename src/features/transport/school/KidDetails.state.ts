// One child's record, as long as its page is open.
import { repository } from '../../../data/repository';
import { signInAgain } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import type { KidData } from '../../../records/school';

export class _KidDetailsState {
  readonly kid: Reading<KidData>;

  constructor(page: Page<'KidDetails'>) {
    this.kid = new Reading(page, () =>
      repository.getChildById({ id: page.needs.child }).catch((error: unknown) => {
        signInAgain(error);
        throw error;
      }),
    );
  }

  openPhoto(address: string): void {
    void nav.push('PhotoViewer', { address, isKept: false });
  }
}
