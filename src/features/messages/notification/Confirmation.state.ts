// A rental that is paid for: whether the driver can write to the other side.
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { session } from '../../../services/session';

export class _ConfirmationState {
  readonly #chat: Reading<string>;

  constructor(page: Page, person: number) {
    this.#chat = new Reading(page, () => FirebaseAPI.checkIfChatAlreadyExists(session.user?.id ?? 0, person));
  }

  /** Only where the driver's conversations can be read is there a way to one. */
  get isReachable(): boolean {
    return this.#chat.answer !== undefined;
  }
}
