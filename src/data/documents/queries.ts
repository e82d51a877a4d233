// Everything that is asked of the document database: one row for each query, and what the documents hold.
import type { Query } from './query';

/** "tokens", by the user's id: the name others see, and where push messages reach the user. */
export interface Profile {
  username: string;
  tokens: string[];
}

/** "messages": the conversation of two users. */
export interface Chat {
  users: number[];
  /** Who has put it away; an id may stand here more than once. */
  archivedFor?: number[];
}

/** "chats", below a conversation. */
export interface Message {
  text: string;
  date: Date;
  seen: boolean;
  sender: number;
  receiver: number;
  senderName: string;
  /** Where the sender was, in a position message. */
  localisation?: {
    latitude: number;
    longitude: number;
    /** Milliseconds since 1970. */
    timestamp: number;
    accuracy: number;
    altitude: number;
    altitude_accuracy: number;
    floor: number | null;
    heading: number;
    heading_accuracy: number;
    speed: number;
    speed_accuracy: number;
    is_mocked: boolean;
  };
}

/** "notificationstaxi": notifications and ride offers, written by the back end. */
export interface AppNotification {
  receiver: number;
  date: Date;
  seen: boolean;
  secondTypeNotif?: string;
  data?: Record<string, unknown>;
  /** False once the driver has deleted it. */
  visible?: boolean;
  /** True once the driver has answered what it asks. */
  used?: boolean;
  type?: string;
  text?: string;
  media_type?: 'image' | 'video';
  imageUrl?: string;
  videoUrl?: string;
}

/** "voice_calls", by the name of the call's channel; the passengers' app reads and writes the same ones. */
export interface VoiceCall {
  callerId: string;
  callerName: string;
  callName: string;
  receiverId: string;
  channelId: string;
  /** True while it rings or runs. */
  isActive?: boolean;
  /** True once the person called has answered. */
  isAccepted?: boolean;
  token: string;
  callerImage?: string;
  callImage?: string;
  /** When it was placed: a local date-time without its zone. */
  timestamp: string;
  endTime?: string;
}

const notifications = (query: Omit<Query<AppNotification>, 'collection'>) => ({
  collection: 'notificationstaxi',
  ...query,
});
const messages = (chat: string, query: Omit<Query<Message>, 'collection'>) => ({
  collection: `messages/${chat}/chats`,
  ...query,
});

export const queries = {
  rideOffer: (driver: number) =>
    notifications({
      where: [
        ['receiver', '==', driver],
        ['seen', '==', false],
        ['secondTypeNotif', '==', 'nouvelle_course'],
      ],
      order: 'newest first',
      limit: 1,
    }),
  /** The reminder of a scheduled ride that has not been dealt with. */
  plannedRide: (driver: number) =>
    notifications({
      where: [
        ['receiver', '==', driver],
        ['secondTypeNotif', '==', 'course_planifiee'],
        ['data.done', '==', false],
      ],
      order: 'newest first',
      limit: 1,
    }),
  unseenNotifications: (driver: number) =>
    notifications({
      where: [
        ['receiver', '==', driver],
        ['seen', '==', false],
      ],
    }),
  notifications: (driver: number) => notifications({ where: [['receiver', '==', driver]], order: 'newest first' }),
  /** So many of them; with a moment, those that are not newer. */
  newestNotifications: (driver: number, limit: number, until?: Date) =>
    notifications({
      where: [['receiver', '==', driver], ...(until ? [['date', '<=', until] as [string, '<=', Date]] : [])],
      order: 'newest first',
      limit,
    }),

  incomingCalls: (receiver: string): Query<VoiceCall> => ({
    collection: 'voice_calls',
    where: [
      ['receiverId', '==', receiver],
      ['isActive', '==', true],
    ],
  }),

  chats: (user: number): Query<Chat> => ({ collection: 'messages', where: [['users', 'array-contains', user]] }),
  messages: (chat: string) => messages(chat, { order: 'oldest first' }),
  newestMessage: (chat: string) => messages(chat, { order: 'newest first', limit: 1 }),
  /** What the others have written and the user has not read. */
  unreadMessages: (chat: string, user: number) =>
    messages(chat, {
      where: [
        ['sender', '!=', user],
        ['seen', '==', false],
      ],
    }),
};
