// How a ride finds its driver: requests, offers and answers, and planned rides until the driver sets off.
import type { Account } from '../accounts/world';
import { refuse } from '../core';
import type { JsonObject } from '../core';
import { kmByRoad, kmStraight } from '../places';
import type { Place } from '../places';
import { REMINDER_TIME } from './ride';
import type { Offer, Ride, RideOptions } from './ride';
import type { VehicleClass } from '../../../src/lib/vehicles';
import { OFFER_TIME } from '../../../src/records/offer';
import type { World } from '../world';

/**
 * The offers live on the ride itself, and an offer leaves "open" once: by the driver's answer, or
 * as "missed" when the ride is taken, withdrawn or out of time. Acceptance and a faster driver
 * both end in give; withdrawal and the clock set the ride to EXPIREE and then close what is still
 * open.
 */
export function createOffers({ core, messages, accounts, vehicles, rides }: World) {
  const { now } = core;

  // The notice goes out first because the offer keeps its id, which is needed later to mark that
  // same notice as seen.
  function offerTo(driver: Account, of: Ride) {
    const data: JsonObject = {
      courseInfo: rides.record(of),
      courseId: of.id,
      nameDepart: of.from.nom,
      latDepart: of.from.lat,
      lngDepart: of.from.lng,
      nameArrivee: of.to.nom,
      latArrivee: of.to.lat,
      lngArrivee: of.to.lng,
      distanceHLP: of.approachKm,
      montantHLP: rides.quote(of).approach,
    };
    const text = `Nouvelle course de <b>${of.from.nom}</b> à <b>${of.to.nom}</b>.`;
    const notice = messages.notify(driver.id, { kind: 'nouvelle_course', text, data });
    of.offers.push({ driver: driver.id, notice, answer: 'open' });
  }
  /** Ends the offers that are still open, for everybody but the one who took the ride. */
  function closeOffers(of: Ride, answer: Offer['answer']) {
    // Skipping settled offers is what protects an "accepted" or "declined" answer when the rest
    // are closed as "missed".
    for (const offer of of.offers) {
      if (offer.answer !== 'open') continue;
      offer.answer = answer;
      messages.changeNotice(offer.notice, { seen: true });
    }
  }

  function requestRide(passenger: number, from: Place, to: Place, options: RideOptions = {}): Ride {
    const { contact, drivers, ...given } = options;
    // An empty list of drivers asks nobody; the search for free drivers runs only when the list is
    // absent.
    const asked = drivers?.map(accounts.get) ?? freeDrivers(from, options.type);
    // Without a requested class, the vehicle of the first driver asked decides it, and ZEM is the
    // fallback when nobody is asked or he drives none.
    const type = options.type ?? (asked[0] && vehicles.drivenBy(asked[0])?.type) ?? 'ZEM';
    const position = asked[0]?.position;
    const made = rides.add({
      ...given,
      type,
      passenger: accounts.get(passenger).id,
      from,
      to,
      approachKm: position ? kmByRoad(position, from) : 0.8,
      forSomebodyElse: contact !== undefined,
      ...contact,
    });
    // Offers come after the ride is added, since they carry its id, its record and its quote.
    for (const driver of asked) offerTo(driver, made);
    return made;
  }
  // A driver whose position is unknown passes the distance test; otherwise the straight line to
  // the start must not exceed his own radius.
  const freeDrivers = (from: Place, type?: VehicleClass) =>
    [...accounts.all.values()].filter(
      driver =>
        driver.online &&
        !driver.played &&
        !rides.current(driver.id) &&
        (!type || vehicles.drivenBy(driver)?.type === type) &&
        (!driver.position || kmStraight(driver.position, from) <= driver.radius),
    );

  function answerOffer(driver: Account, id: unknown, accepted: boolean) {
    const of = rides.get(id);
    // The latest offer counts if the same driver was asked more than once.
    const offer = of.offers.findLast(offer => offer.driver === driver.id);
    // An answer that comes twice, because its reply was lost, counts once.
    if (offer && offer.answer === (accepted ? 'accepted' : 'declined')) return;
    // This comes after the check for repeats, so a lost reply is forgiven while a changed mind, a
    // missed offer or a driver who was never asked gets 409.
    if (offer?.answer !== 'open') refuse(409, 'Cette demande de course n’est plus disponible.');
    // A planned ride may be accepted during another one, because it does not become current before
    // setOff.
    if (accepted && !of.plannedFor && rides.current(driver.id)) refuse(409, 'Vous avez déjà une course en cours.');
    offer.answer = accepted ? 'accepted' : 'declined';
    messages.changeNotice(offer.notice, { seen: true });
    // Declining leaves the ride in ATTENTE with the other drivers' offers still open.
    if (accepted) give(of, driver);
  }
  // answerOffer must mark the winner "accepted" before it calls this, or his own offer would be
  // closed as "missed" too.
  function give(of: Ride, driver: Account) {
    const vehicle = vehicles.drivenBy(driver);
    Object.assign(of, { status: 'ACCEPTEE', driver: driver.id, vehicle: vehicle?.id });
    closeOffers(of, 'missed');
  }

  /** The driver sets off for a planned ride, which becomes his current one. */
  function setOff(of: Ride) {
    if (of.status !== 'ACCEPTEE' || !of.plannedFor) refuse(404, 'Cette course planifiée n’est plus disponible.');
    const current = rides.current(of.driver!);
    // The comparison with the ride itself lets a repeated call through when this ride is already
    // the current one.
    if (current && current !== of) refuse(409, 'Terminez d’abord votre course en cours.');
    of.setOff = true;
    if (of.reminder) messages.changeNotice(of.reminder, { 'data.done': true });
  }
  // Keeping the notice id in reminder stops tick from reminding again, and lets setOff mark the
  // notice as done.
  function remind(of: Ride) {
    const { id, driver } = of;
    const data = { done: false, course: { id, lieuDepart: of.from.nom, lieuArrive: of.to.nom } };
    const text = `Rappel : votre course planifiée part de <b>${of.from.nom}</b>.`;
    of.reminder = messages.notify(accounts.get(driver).id, { kind: 'course_planifiee', text, data });
  }

  return {
    request: requestRide,
    answer: answerOffer,
    close: closeOffers,
    /** May this driver still answer? */
    isOpen: (driver: number, id: unknown) =>
      rides.all.get(Number(id))?.offers.some(offer => offer.driver === driver && offer.answer === 'open') ?? false,
    /** The passenger gives up before anybody has taken the ride. */
    withdraw: (id: number) => {
      const of = rides.get(id);
      // Once the ride has been taken or has expired, withdrawing changes nothing.
      if (of.status !== 'ATTENTE') return;
      of.status = 'EXPIREE';
      closeOffers(of, 'missed');
    },
    /** Another driver is faster. */
    take: (id: number, driver: number) => {
      const of = rides.get(id);
      if (of.status === 'ATTENTE') give(of, accounts.get(driver));
    },
    setOff,
    /** Reminds the driver of a planned ride; by itself this happens half an hour before. */
    remind: (id: number) => remind(rides.get(id)),
    /** Brings offers and reminders up to the clock. */
    tick: () => {
      for (const of of rides.all.values()) {
        if (of.status === 'ATTENTE' && now() - of.createdAt >= OFFER_TIME) {
          of.status = 'EXPIREE';
          closeOffers(of, 'missed');
        }
        // With 29 minutes left a ride is due, with exactly 30 it is not yet. A time already past
        // also counts as due, so a late tick still reminds.
        const due = of.plannedFor !== undefined && of.plannedFor - now() < REMINDER_TIME;
        if (due && of.status === 'ACCEPTEE' && !of.setOff && !of.reminder) remind(of);
      }
    },
  };
}
