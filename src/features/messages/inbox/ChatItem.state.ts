// One conversation in the inbox: whom it is with, its newest message, and how many the driver has not read.
import { makeAutoObservable, observableRef } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Message } from '../../../data/documents/queries';
import { nav } from '../../../flow/navigator';
import { OtherParty } from '../chat/OtherParty';

export class _ChatItemState {
  newest: Message | undefined;
  unread = 0;
  readonly other: OtherParty;
  readonly #chat: string;
  readonly #driver: number;

  constructor(chat: string, users: readonly number[], driver: number) {
    this.#chat = chat;
    this.#driver = driver;
    this.other = new OtherParty(users.find(id => id !== driver) ?? 0);
    makeAutoObservable(this, { newest: observableRef, other: false }, { autoBind: true });
  }

  follow(): () => void {
    const stops = [
      this.other.follow(),
      FirebaseAPI.getChatLastMessage(this.#chat).listen(([newest]) => (this.newest = newest)),
      FirebaseAPI.getUnreadMessage(this.#chat, this.#driver).listen(({ length }) => (this.unread = length)),
    ];
    return () => stops.forEach(stop => stop());
  }

  open(): void {
    void nav.push('InboxItem', { chat: this.#chat, person: this.other.id });
  }
}
