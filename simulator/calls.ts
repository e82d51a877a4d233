// What the control page and the tests can ask of the simulator, each as "POST /simulator/calls/<name>" with a JSON body.
import type { Answer, Answers } from './answers';
import type { createBackEnd } from './back-end/back-end';
import type { Account, PhotoKind, PhotoState } from './back-end/accounts/world';
import { PLACES, START } from './back-end/places';
import type { RideOptions } from './back-end/rides/world';
import { DEMO_ACCOUNTS, PASSWORD } from './back-end/seed';
import type { Documents } from './documents/documents';
import type { Life } from './life';
import type { Log } from './log';
import { routeBetween } from './maps/maps';
import type { Push, PushMessage } from './push';
import type { Socket } from './socket';
import type { Conversation } from './back-end/messages/conversation';
import type { People } from './back-end/whom';
import { readState, rideState } from './state';

/** A code that the platform "sent". */
export interface SentCode {
  phone: string;
  code: string;
}
/** The driver's id; left out, it is whoever uses the app. */
interface Whom {
  driver?: number;
}
interface Which extends Whom {
  /** The ride's id; left out, it is the driver's. */
  ride?: number;
}

type Flag = 'eligible' | 'eligibleFrom' | 'subscribed' | 'online' | 'kidway' | 'radius' | 'rating';

interface Parts {
  backEnd: ReturnType<typeof createBackEnd>;
  documents: Documents;
  people: People;
  conversation: Conversation;
  log: Log;
  answers: Answers;
  push: Push;
  socket: Socket;
  life: Life;
  codes: SentCode[];
  clock: { ahead: number };
}

export type Calls = ReturnType<typeof createCalls>;

export function createCalls(parts: Parts) {
  const { backEnd, documents, people, conversation, log, answers, push, socket, life, codes, clock } = parts;
  const { world } = backEnd;
  const driverOf = people.driver;

  function ride({ ride, driver }: Which): number {
    const id = ride ?? people.rideOf(driverOf(driver))?.id;
    if (id === undefined) throw new Error('Ce conducteur n’a pas de course.');
    return id;
  }

  return {
    /** Brings the seeded state back. */
    reset() {
      backEnd.reset();
      log.reset();
      answers.reset();
      socket.reset();
      life.reset();
      codes.length = 0;
      clock.ahead = 0;
    },
    state: ({ driver }: Whom = {}) => ({
      ...readState(world, people, conversation, driverOf(driver)),
      codes,
      life: life.isOn(),
    }),
    /** Every ride that the driver has ever taken, the oldest first. */
    rides: ({ driver }: Whom = {}) => {
      const { id } = driverOf(driver);
      const taken = [...world.rides.values()].filter(ride => ride.driver === id);
      return taken.map(ride => rideState(world, people, ride));
    },
    places: () => PLACES,
    /** Who can sign in, and with which password. */
    accounts: () => ({ accounts: DEMO_ACCOUNTS, password: PASSWORD }),
    /** The way along the streets, point by point, each with its metres from the start. */
    route: ({ from, to }: { from: { lat: number; lng: number }; to: { lat: number; lng: number } }) =>
      routeBetween(from, to),

    // The passenger.
    /** Asks the driver for a ride; places are names, and left out they are chosen near the driver. */
    requestRide(given: Whom & { from?: string; to?: string; inMinutes?: number } & Omit<RideOptions, 'drivers'> = {}) {
      const { driver, from, to, inMinutes, ...options } = given;
      const asked = driverOf(driver);
      const start = from ? people.place(from) : people.placeAround(asked.position ?? START, 0.2, 2);
      const end = to ? people.place(to) : people.placeAround(start, 2, 8);
      const plannedFor = inMinutes === undefined ? undefined : world.core.now() + inMinutes * 60_000;
      const made = world.requestRide(people.freePassenger().id, start, end, {
        ...options,
        drivers: [asked.id],
        ...(plannedFor && { plannedFor }),
      });
      return { ride: made.id };
    },
    /** The driver takes along somebody met in the street; the destination is a name, or chosen near the driver. */
    startPickup({ driver, to }: Whom & { to?: string } = {}) {
      const owner = driverOf(driver);
      const start = owner.position ?? START;
      const end = to ? people.place(to) : people.placeAround(start, 2, 8);
      const made = world.startPickup(owner, {
        lieuDepart: { latitude: start.lat, longitude: start.lng },
        lieuArrive: { nom: end.nom, latitude: end.lat, longitude: end.lng },
        indicatifTel: '+229',
        tel: '0161000199',
        type: world.drivenBy(owner)?.type ?? 'ZEM',
      });
      return { ride: made.id };
    },
    /** The passenger gives up, before or after the driver has accepted; a street pickup is cancelled by the platform. */
    cancelRide(which: Which & { reason?: string } = {}) {
      const id = ride(which);
      if (world.ride(id).status === 'ATTENTE') world.withdrawRide(id);
      else world.cancelByPassenger(id, which.reason);
    },
    askPause: (which: Which = {}) => world.requestPause(ride(which)),
    /** The PDF invoices that the app has sent for a ride, in base64. */
    invoices: (which: Which = {}) =>
      world.ride(ride(which)).invoices.map(code => Buffer.from(world.openFile(code).bytes).toString('base64')),
    /** The platform reminds the driver of a planned ride at once. */
    remind: (which: Which = {}) => world.remind(ride(which)),
    /** Passengers appear by themselves while the driver is online. */
    life: ({ on }: { on: boolean }) => life.set(on),

    // The other party in chats and calls.
    write({ driver, text }: Whom & { text: string }) {
      const reader = driverOf(driver);
      conversation.write(reader, people.other(reader), text, world.core.now());
    },
    ring({ driver }: Whom = {}) {
      const called = driverOf(driver);
      return { channel: conversation.ring(called, people.other(called)) };
    },
    answer: ({ driver }: Whom = {}) => conversation.answer(driverOf(driver)),
    hangUp: ({ driver }: Whom = {}) => conversation.hangUp(driverOf(driver)),

    // The platform's reviewer.
    reviewPhoto: ({ driver, photo, state }: Whom & { photo: PhotoKind; state: PhotoState }) =>
      world.reviewPhoto(driverOf(driver).id, photo, state),
    setAccount({ driver, ...flags }: Whom & Partial<Pick<Account, Flag>>) {
      Object.assign(driverOf(driver), flags);
    },
    setWallet({ driver, balance, minimum }: Whom & { balance?: number; minimum?: number }) {
      const owner = driverOf(driver);
      if (minimum !== undefined) world.setMinimum(owner.id, minimum);
      const change = balance === undefined ? 0 : balance - world.balance(owner);
      if (change) {
        world.book(owner, {
          amount: Math.abs(change),
          incoming: change > 0,
          title: 'Régularisation',
          way: 'PORTEFEUILLE',
        });
      }
    },
    /** Writes a notification document, and sends the push that names it. */
    notify({ driver, ...notice }: Whom & Parameters<typeof world.notify>[1]) {
      return { id: world.notify(driverOf(driver).id, notice) };
    },
    /** Every session of the driver ends: the back end answers with this status from now on. */
    revokeTokens: ({ driver, status }: Whom & { status?: 401 | 403 | 498 } = {}) =>
      world.endSessions(driverOf(driver).id, status),

    // The network.
    /** The requests since the entry of this number. */
    log: ({ after }: { after?: number } = {}) => log.after(after),
    /** Chooses the answer of the next request of a path. */
    nextAnswer: (answer: Answer) => answers.choose(answer),
    /** Answers as it should from now on. */
    forgetAnswers: () => answers.reset(),
    /** The platform starts anew: every line to a phone breaks, and nothing that is written is lost. */
    restart() {
      documents.hangUp();
      socket.hangUp();
      push.close();
    },
    push: (message: PushMessage) => push.send(message),
    /** The rides that drivers have joined over Socket.IO. */
    joined: () => socket.joined(),
    /** The platform's clock jumps ahead. */
    passTime({ seconds }: { seconds: number }) {
      clock.ahead += seconds * 1000;
      world.tick();
    },
  };
}
