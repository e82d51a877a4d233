// The conversation with one other person: what was said, and what the driver writes.
import { makeAutoObservable, observableRef } from 'mobx';
import type { Found } from '../../../data/documents/database';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { Message } from '../../../data/documents/queries';
import { act } from '../../../flow/act';
import { confirm } from '../../../flow/dialogs';
import { keepTyped } from '../../../flow/keep-typed';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { Reading } from '../../../flow/reading';
import { couperTexteAvecTailleMax } from '../../../lib/formats';
import { platformNow } from '../../../lib/platform-time';
import { runsOf } from '../../../lib/runs';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { isLocationOff, permissions } from '../../../phone/permissions';
import type { Fix } from '../../../phone/position';
import { outbox } from '../../../services/outbox';
import { findPosition } from '../../../services/position/exact';
import { session } from '../../../services/session';
import { OtherParty } from './OtherParty';

const localisation = (fix: Fix): Message['localisation'] => ({
  latitude: fix.latitude,
  longitude: fix.longitude,
  timestamp: Math.round(fix.time),
  accuracy: fix.accuracy,
  altitude: fix.altitude,
  altitude_accuracy: 0,
  floor: null,
  heading: fix.heading,
  heading_accuracy: fix.headingAccuracy,
  speed: fix.speed,
  speed_accuracy: 0,
  is_mocked: false,
});

export class _InboxItemState {
  text = '';
  /** What the database has; none until it has answered. */
  private found: readonly Found<Message>[] | undefined;
  /** When the driver last sent something, in milliseconds since 1970. */
  lastSent = 0;
  readonly driver = session.user?.id ?? -1;
  readonly other: OtherParty;
  readonly #chat: string;
  readonly #page: Page<'InboxItem'>;

  constructor(page: Page<'InboxItem'>) {
    this.#page = page;
    this.#chat = page.needs.chat;
    this.other = new OtherParty(page.needs.person);
    makeAutoObservable<this, 'found'>(this, { found: observableRef, other: false }, { autoBind: true });
    keepTyped(page, `chat ${this.#chat}`, { message: this });
  }

  /** What comes while the conversation is open counts as read once it is opened again. */
  start(): () => void {
    // Without a network it is tried again: the bell would go on counting them.
    void new Reading(this.#page, () => FirebaseAPI.readNotification(this.#chat, this.driver));
    void nav.push('AlertFraud');
    const stops = [this.other.follow(), FirebaseAPI.listenChat(this.#chat).listen(this.apply)];
    return () => stops.forEach(stop => stop());
  }
  private apply(found: Found<Message>[]): void {
    // Another app wrote them: one that cannot be placed takes no other with it.
    this.found = found.filter(({ date }) => date instanceof Date);
  }

  get isLoading(): boolean {
    return this.found === undefined;
  }
  /** By day, the oldest first, with what the driver has written and the database has not told yet. */
  get days(): Found<Message>[][] {
    const { found = [] } = this;
    const known = new Set(found.map(({ id }) => id));
    const written = [...outbox.sent, ...outbox.unsent]
      .filter(({ chat, id }) => chat === this.#chat && !known.has(id))
      .map(one => ({ ...one.message, id: one.id, ...(outbox.unsent.includes(one) && { isPending: true as const }) }));
    const all = [...found, ...written].toSorted((a, b) => Number(a.date) - Number(b.date));
    return runsOf(all, ({ date }) => Stamp.local(date).toDay());
  }

  type(text: string): void {
    this.text = text;
  }
  send(): void {
    if (!this.text.trim()) return;
    const { text } = this;
    this.text = '';
    this.deliver({ text });
  }

  /** The driver reads where they are before anybody else does. */
  async sendPosition(): Promise<void> {
    const allowed = await permissions.ask('position');
    if (allowed === 'denied') return;
    const find = async () => {
      // Whoever has just put the phone's question away is not asked a second time.
      if (allowed === 'prompt' || (await isLocationOff())) throw new Error('The phone looks for no position');
      return findPosition();
    };
    const found = await act(this.#page, 'position', find, {
      givesUp: true,
      failed: () => showMessage(t('Veuillez activer les services de localisation.')),
    });
    if (!found || !(await confirm(this.#page, { title: t('Envoyez votre position actuelle?') }))) return;
    this.deliver({ text: '📍 Localisation', localisation: localisation(found.answer) });
  }

  private deliver(content: Pick<Message, 'text' | 'localisation'>): void {
    const { firstname = '', lastname = '' } = session.user ?? {};
    // Both phones put the messages in order by this, and their clocks may differ.
    const newest = this.days.at(-1)?.at(-1)?.date ?? 0;
    this.lastSent = Math.max(platformNow(), Number(newest) + 1);
    void outbox.send(this.#chat, {
      ...content,
      date: new Date(this.lastSent),
      seen: false,
      sender: this.driver,
      receiver: this.other.id,
      senderName: `${couperTexteAvecTailleMax(firstname, 12)} ${lastname.slice(0, 1)}`,
    });
  }
}
