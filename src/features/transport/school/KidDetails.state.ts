// One child's record, as long as its page is open.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { signInAgain } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { connectivity } from '../../../phone/connectivity';
import type { KidData } from '../../../records/school';

export class _KidDetailsState {
  readonly #reading: Reading<KidData>;
  readonly #page: Page<'KidDetails'>;

  constructor(page: Page<'KidDetails'>) {
    this.#page = page;
    this.#reading = new Reading(page);
    makeAutoObservable(this, {}, { autoBind: true });
    page.untilClosed(connectivity.watch(online => void (online && this.hasFailed && this.getChildById())));
    void this.getChildById();
  }

  get child(): KidData | undefined {
    return this.#reading.answer;
  }
  get hasFailed(): boolean {
    return this.#reading.hasFailed;
  }

  async getChildById(): Promise<void> {
    const { child: id } = this.#page.needs;
    await this.#reading.load(() =>
      repository.getChildById({ id }).catch((error: unknown) => {
        signInAgain(error);
        throw error;
      }),
    );
  }
  openPhoto(address: string): void {
    void nav.push('PhotoViewer', { address, isKept: false });
  }
}
