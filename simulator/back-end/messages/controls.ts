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
    /** The driver's conversation with the other party, and their call. */
    state({ driver }: ForDriver = {}) {
      const reader = whom.driver(driver);
      const other = whom.other(reader);
      return {
        other: whom.nameOf(other),
        messages: conversation.messages(reader, other),
        call: conversation.call(reader),
      };
    },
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
    ring({ driver }: ForDriver = {}) {
      const called = whom.driver(driver);
      return { channel: conversation.ring(called, whom.other(called)) };
    },
    answer: ({ driver }: ForDriver = {}) => conversation.answer(whom.driver(driver)),
    hangUp: ({ driver }: ForDriver = {}) => conversation.hangUp(whom.driver(driver)),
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
