// The driver's inbox: the notifications, and the conversations of the last days.
import { makeAutoObservable } from 'mobx';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Chat } from '../../../data/documents/queries';
import { confirm } from '../../../flow/dialogs';
import { send } from '../../../flow/errand';
import { sayingPlainly } from '../../../flow/errors';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { onReturn } from '../../../flow/repeat';
import { t } from '../../../lib/translation';
import { emptying } from '../../../services/errands/people';
import { session } from '../../../services/session';
import { NotificationList } from './NotificationList';

type Tab = 'notifications' | 'messages';

async function readChats(driver: number): Promise<Found<Chat>[]> {
  const found = await FirebaseAPI.getUserChats(driver);
  return found.filter(({ archivedFor }) => ![archivedFor].flat().includes(driver));
}

export class _InboxState {
  tab: Tab = 'notifications';
  readonly chats: Reading<Found<Chat>[]>;
  readonly driver = session.user?.id ?? -1;
  readonly notifications = new NotificationList(this.driver);
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
    this.chats = new Reading(page, () => readChats(this.driver), 5000);
    makeAutoObservable(this, { chats: false, notifications: false }, { autoBind: true });
    // Somebody may have written for the first time.
    onReturn(page, (_, wasAway) => wasAway && this.chats.renew());
  }

  start(): () => void {
    this.notifications.follow();
    return this.notifications.stop;
  }

  select(tab: Tab): void {
    this.tab = tab;
    // One may have begun since.
    if (tab === 'messages') void this.chats.renew();
  }

  archiveNotification(id: string): void {
    FirebaseAPI.archiveNotification(id).then(
      () => this.notifications.hide([id]),
      error => console.warn(`A notification stays. ${String(error)}`),
    );
  }
  /** It goes at once; the next reading tells whether the database has heard of it. One that left before does not know it. */
  archiveChat(id: string): void {
    const left = this.chats.answer?.filter(chat => chat.id !== id);
    if (left) this.chats.put(left);
    FirebaseAPI.archiveChat(id, this.driver)
      .catch(error => console.warn(`A conversation stays. ${String(error)}`))
      .then(this.chats.renew);
  }

  async removeAll(): Promise<void> {
    const title = t('Voulez-vous supprimer toutes les notifications et messages ?');
    if (!(await confirm(this.#page, { title }))) return;
    // One that comes meanwhile stays.
    const known = this.notifications.shown?.map(({ id }) => id) ?? [];
    const given = { driver: this.driver };
    await send(this.#page, emptying, given, {
      failed: sayingPlainly(t('Une erreur est survenue.')),
      succeeded: () => {
        this.notifications.hide(known);
        void this.chats.renew();
      },
    });
  }
}
