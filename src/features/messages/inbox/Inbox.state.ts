// The driver's inbox: the notifications, and the conversations of the last days.
import { makeAutoObservable, observableRef } from 'mobx';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI, getNotificationLength } from '../../../data/documents/FirebaseAPI';
import type { Chat } from '../../../data/documents/queries';
import { confirm } from '../../../flow/dialogs';
import { send } from '../../../flow/errand';
import { saying } from '../../../flow/errors';
import { Latest } from '../../../flow/latest';
import type { Page } from '../../../flow/page';
import { after } from '../../../flow/repeat';
import { t } from '../../../lib/translation';
import { emptying } from '../../../services/errands/people';
import { session } from '../../../services/session';
import { NotificationList } from './NotificationList';

type Tab = 'notifications' | 'messages';

export class _InboxState {
  tab: Tab = 'notifications';
  /** None while they are on their way, null when they could not be read. */
  chats: readonly Found<Chat>[] | null | undefined;
  readonly driver = session.user?.id ?? -1;
  readonly notifications = new NotificationList(this.driver);
  readonly #page: Page;
  readonly #reading = new Latest();

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, { chats: observableRef, notifications: false }, { autoBind: true });
  }

  /** The answer ends it. */
  start(): () => void {
    this.notifications.follow();
    void this.readChats();
    void getNotificationLength();
    return this.notifications.stop;
  }

  select(tab: Tab): void {
    this.tab = tab;
    // One may have begun since.
    if (tab === 'messages') void this.readChats();
  }
  private async readChats(): Promise<void> {
    const read = () =>
      FirebaseAPI.getUserChats(this.driver).catch(error => {
        console.warn(`The conversations are not shown. ${String(error)}`);
        return undefined;
      });
    await this.#reading.take(read, this.takeChats, this.#page.signal);
  }
  private takeChats(found: Found<Chat>[] | undefined): void {
    if (found) this.chats = found.filter(({ archivedFor }) => ![archivedFor].flat().includes(this.driver));
    else {
      this.chats ??= null;
      after(this.#page, 5000, this.readChats);
    }
  }

  archiveNotification(id: string): void {
    FirebaseAPI.archiveNotification(id).then(
      () => this.notifications.hide([id]),
      error => console.warn(`A notification stays. ${String(error)}`),
    );
  }
  /** It goes at once; the next reading tells whether the database has heard of it. One that left before does not know it. */
  archiveChat(id: string): void {
    this.#reading.drop();
    this.chats = this.chats?.filter(chat => chat.id !== id);
    FirebaseAPI.archiveChat(id, this.driver)
      .catch(error => console.warn(`A conversation stays. ${String(error)}`))
      .then(this.readChats);
  }

  async removeAll(): Promise<void> {
    const title = t('Voulez-vous supprimer toutes les notifications et messages ?');
    if (!(await confirm(this.#page, { title }))) return;
    // One that comes meanwhile stays.
    const known = this.notifications.shown?.map(({ id }) => id) ?? [];
    const given = { driver: this.driver };
    await send(this.#page, emptying, given, {
      failed: saying(t('Une erreur est survenue.')),
      succeeded: () => {
        this.notifications.hide(known);
        void this.readChats();
      },
    });
  }
}
