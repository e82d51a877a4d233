// Counts what the driver has not read: notifications, and the messages of the last days' conversations.
import { makeAutoObservable, observable, observableRef } from 'mobx';
import { liveQuery } from '../../data/documents/database';
import type { Found } from '../../data/documents/database';
import { FirebaseAPI, isRecent, unread } from '../../data/documents/FirebaseAPI';
import { queries } from '../../data/documents/queries';
import type { AppNotification, Chat, Message } from '../../data/documents/queries';
import type { Page } from '../../flow/page';
import { badge } from '../../phone/badge';
import { session } from '../../services/session';

export class _MessageAndNotifState {
  private notifications = 0;
  /** Those that the inbox shows. */
  private chats: readonly string[] = [];
  /** Unread messages by conversation. */
  readonly #messages = observable.map<string, number>();
  readonly #page: Page;
  readonly #driver = session.user?.id ?? -1;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable<this, 'chats'>(this, { chats: observableRef }, { autoBind: true });
  }

  get count(): number {
    return this.chats.reduce((sum, chat) => sum + (this.#messages.get(chat) ?? 0), this.notifications);
  }

  follow(): void {
    this.#page.untilClosed(liveQuery(queries.unseenNotifications(this.#driver)).listen(this.take));
    this.#page.untilClosed(liveQuery(queries.chats(this.#driver)).listen(this.takeChats));
  }

  private take(found: AppNotification[]): void {
    this.notifications = unread(found);
    badge.show(this.notifications).catch(error => console.warn(`The app's icon keeps its number. ${String(error)}`));
  }

  /** Each of them is followed: an old one may come to life again, and nothing else would tell. */
  private takeChats(found: Found<Chat>[]): void {
    this.chats = found.filter(({ archivedFor }) => ![archivedFor].flat().includes(this.#driver)).map(({ id }) => id);
    for (const id of this.chats) {
      if (this.#messages.has(id)) continue;
      this.countMessages(id, []);
      const live = FirebaseAPI.getUnreadMessage(id, this.#driver);
      this.#page.untilClosed(live.listen(messages => this.countMessages(id, messages)));
    }
  }
  private countMessages(chat: string, messages: Message[]): void {
    this.#messages.set(chat, messages.some(isRecent) ? messages.length : 0);
  }
}

session.whenEnding(() => badge.show(0));
