// Counts what the driver has not read: notifications, and the messages of the last days' conversations.
import { makeAutoObservable, observable, observableRef, reaction } from 'mobx';
import { liveQuery } from '../../data/documents/database';
import type { Found } from '../../data/documents/database';
import { FirebaseAPI, isRecent, unread } from '../../data/documents/FirebaseAPI';
import { queries } from '../../data/documents/queries';
import type { AppNotification, Chat, Message } from '../../data/documents/queries';
import type { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { tripsProvider } from '../../holders/TripsProvider';
import { badge } from '../../phone/badge';
import { visibility } from '../../phone/visibility';
import { currentRide } from '../../services/current-ride';
import { session } from '../../services/session';

/** Those of this ride and of the next ones: they may write at any moment, however long ago they last did. */
const passengers = () => [
  ...[currentRide.ride, ...tripsProvider.rides].map(ride => ride?.passager?.id),
  ...tripsProvider.travels.flatMap(({ passagers }) => passagers.map(({ idClient }) => idClient)),
];

export class _MessageAndNotifState {
  private notifications = 0;
  private chats: readonly Found<Chat>[] = [];
  readonly #messages = observable.map<string, number>();
  readonly #page: Page;
  readonly #driver = session.user?.id ?? -1;

  constructor(page: Page) {
    this.#page = page;
    makeAutoObservable<this, 'chats'>(this, { chats: observableRef }, { autoBind: true });
  }

  get count(): number {
    const expected = passengers();
    // Those that were put away stand in no inbox: without a notification they count only where a ride or a trip leads there.
    const counted = this.chats.filter(
      ({ users, archivedFor }) =>
        this.notifications > 0 ||
        ![archivedFor].flat().includes(this.#driver) ||
        users.some(user => expected.includes(user)),
    );
    return counted.reduce((sum, { id }) => sum + (this.#messages.get(id) ?? 0), this.notifications);
  }

  follow(): void {
    this.#page.untilClosed(liveQuery(queries.unseenNotifications(this.#driver)).listen(this.countNotifications));
    this.#page.untilClosed(liveQuery(queries.chats(this.#driver)).listen(this.followChats));
    every(this.#page, 60_000, () => visibility.visible() && this.followChats(this.chats), { covered: false });
    reaction(
      () => passengers().join(),
      () => this.followChats(this.chats),
      { signal: this.#page.signal },
    );
  }

  private countNotifications(found: AppNotification[]): void {
    this.notifications = unread(found);
    badge.show(this.notifications).catch(error => console.warn(`The app's icon keeps its number. ${String(error)}`));
  }

  private followChats(found: readonly Found<Chat>[]): void {
    this.chats = found;
    const expected = passengers();
    for (const { id, users } of found) void this.followChat(id, !users.some(user => expected.includes(user)));
  }
  /** To follow one costs a kilobyte, and as much after each gap in the network: not where nobody writes any more. */
  private async followChat(id: string, mayBeQuiet: boolean): Promise<void> {
    if (this.#messages.has(id)) return;
    // What cannot be looked up now is looked up in a minute.
    if (mayBeQuiet && (await FirebaseAPI.isQuiet(id).catch(() => true))) return;
    if (this.#messages.has(id) || !this.#page.open) return;
    this.countMessages(id, []);
    const live = FirebaseAPI.getUnreadMessage(id, this.#driver);
    this.#page.untilClosed(live.listen(messages => this.countMessages(id, messages)));
  }
  private countMessages(chat: string, messages: Message[]): void {
    this.#messages.set(chat, messages.some(isRecent) ? messages.length : 0);
  }
}

session.whenEnding(() => badge.show(0));
