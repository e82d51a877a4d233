// The other party in chats and calls, and the platform's notifications.
import { START } from '../places';
import type { ForDriver, Whom } from '../whom';
import type { World } from '../world';
import { createExamples } from './examples';
import type { ExampleKind } from './examples';

export function messageControls(world: World, whom: Whom) {
  const { messages, conversation } = world;
  const examples = createExamples(world, whom);
  return {
    /** The driver's conversation with the other party, and the calls that ring or run. */
    state({ driver }: ForDriver = {}) {
      const reader = whom.driver(driver);
      const other = whom.other(reader);
      return {
        other: conversation.shownName(other),
        messages: conversation.messages(reader, other),
        calls: conversation.calls(reader),
      };
    },
    /** How often these words stand in the driver's conversations, whoever the other party is by now. */
    count: ({ driver, text }: ForDriver & { text: string }) => conversation.count(whom.driver(driver), text),
    write({ driver, text }: ForDriver & { text: string }) {
      const reader = whom.driver(driver);
      conversation.write(reader, whom.other(reader), text);
    },
    /** The other party tells where they are: a place by its name, or one near the driver. */
    sendPosition({ driver, place }: ForDriver & { place?: string } = {}) {
      const reader = whom.driver(driver);
      const here = place ? whom.place(place) : whom.placeAround(reader.position ?? START, 0.2, 2);
      conversation.write(reader, whom.other(reader), '📍 Localisation', here);
    },
    /** A second caller is somebody else. */
    ring({ driver }: ForDriver = {}) {
      const called = whom.driver(driver);
      const caller = conversation.calls(called).length ? whom.freePassenger() : whom.other(called);
      return { channel: conversation.ring(called, caller) };
    },
    /** What both phones know of the newest call, also when it is over. */
    lastCall: ({ driver }: ForDriver = {}) => conversation.lastCall(whom.driver(driver)),
    /** The newest call, unless one is named. */
    answer: ({ driver, channel }: ForDriver & { channel?: string } = {}) =>
      conversation.answer(whom.driver(driver), channel),
    hangUp: ({ driver, channel }: ForDriver & { channel?: string } = {}) =>
      conversation.hangUp(whom.driver(driver), channel),
    /** Ride offers of the last days, one a minute, all read. */
    addOldOffers({ driver, count }: ForDriver & { count: number }) {
      const { id } = whom.driver(driver);
      const offer = { kind: 'nouvelle_course', text: 'Nouvelle course de <b>Cotonou</b>.', seen: true, quiet: true };
      for (let index = 0; index < count; index++) {
        messages.notify(id, { ...offer, at: world.core.now() - (index + 60) * 60_000 });
      }
    },
    kinds: () => Object.keys(examples) as ExampleKind[],
    /** The platform sends a notification of this kind, with everything that belongs to it. */
    example({ driver, kind }: ForDriver & { kind: ExampleKind }) {
      examples[kind](whom.driver(driver));
    },
    /** Writes a notification document, and sends the push that names it. */
    notify({ driver, ...notice }: ForDriver & Parameters<typeof messages.notify>[1]) {
      return { id: messages.notify(whom.driver(driver).id, notice) };
    },
  };
}
