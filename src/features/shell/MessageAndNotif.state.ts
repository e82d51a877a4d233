// Counts what the driver has not read: notifications, and the messages of the last days' conversations.
import { makeAutoObservable, observable } from 'mobx';
import { liveQuery } from '../../data/documents/database';
import { FirebaseAPI, unread } from '../../data/documents/FirebaseAPI';
import { queries } from '../../data/documents/queries';
import type { AppNotification } from '../../data/documents/queries';
import { Latest } from '../../flow/latest';
import type { Page } from '../../flow/page';
import { badge } from '../../phone/badge';
import { session } from '../../services/session';

export class _MessageAndNotifState {
  private notifications = 0;
  /** Unread messages by conversation. */
  readonly #messages = observable.map<string, number>();
  readonly #chats = new Latest();
  readonly #page: Page;
  readonly #driver = session.user?.id ?? -1;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** Messages are added to the number of notifications; without one of these the bell shows none. */
  get count(): number {
    if (!this.notifications) return 0;
    return [...this.#messages.values()].reduce((sum, count) => sum + count, this.notifications);
  }

  follow(): void {
    this.#page.untilClosed(liveQuery(queries.unseenNotifications(this.#driver)).listen(this.take));
  }

  private take(found: AppNotification[]): void {
    this.notifications = unread(found);
    badge.show(this.notifications).catch(error => console.warn(`The app's icon keeps its number. ${String(error)}`));
    if (this.notifications) void this.followChats();
  }

  /** A conversation may have begun since the last time. */
  private async followChats(): Promise<void> {
    const follow = (id: string) => {
      if (this.#messages.has(id)) return;
      this.countMessages(id, 0);
      const live = FirebaseAPI.getUnreadMessage(id, this.#driver);
      this.#page.untilClosed(live.listen(messages => this.countMessages(id, messages.length)));
    };
    await this.#chats
      .take(
        () => FirebaseAPI.getUserChats(this.#driver),
        found => found.forEach(({ id }) => follow(id)),
        this.#page.signal,
      )
      .catch(error => console.warn(`Unread messages are not counted. ${String(error)}`));
  }
  private countMessages(chat: string, count: number): void {
    this.#messages.set(chat, count);
  }
}

session.whenEnding(() => badge.show(0));
