// How a ride finds its driver: requests, offers and answers, and planned rides until the driver sets off.
import type { Account, Accounts } from '../accounts/world';
import { refuse } from '../core';
import type { Core, JsonObject } from '../core';
import type { Notices } from '../messages/world';
import { byRoad, straight } from '../places';
import type { Place } from '../places';
import { OFFER_TIME, REMINDER_TIME } from './ride';
import type { Offer, Ride, RideOptions } from './ride';
import type { Rides } from './world';
import type { VehicleClass, Vehicles } from '../accounts/vehicles';

export type Offers = ReturnType<typeof createOffers>;

export function createOffers({ now }: Core, people: Accounts, garage: Vehicles, notices: Notices, rides: Rides) {
  const { account } = people;
  const { ride, currentRide } = rides;

  function offerTo(driver: Account, of: Ride) {
    const data: JsonObject = {
      courseInfo: rides.rideRecord(of),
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
    const notice = notices.notify(driver.id, { kind: 'nouvelle_course', text, data });
    of.offers.push({ driver: driver.id, notice, answer: 'open' });
  }
  /** Ends the offers that are still open, for everybody but the one who took the ride. */
  function closeOffers(of: Ride, answer: Offer['answer']) {
    for (const offer of of.offers) {
      if (offer.answer !== 'open') continue;
      offer.answer = answer;
      notices.changeNotice(offer.notice, { seen: true });
    }
  }

  function requestRide(passenger: number, from: Place, to: Place, options: RideOptions = {}): Ride {
    const { contact, drivers, ...given } = options;
    const asked = drivers?.map(account) ?? freeDrivers(from, options.type);
    const type = options.type ?? (asked[0] && garage.drivenBy(asked[0])?.type) ?? 'ZEM';
    const position = asked[0]?.position;
    const made = rides.addRide({
      ...given,
      type,
      passenger: account(passenger).id,
      from,
      to,
      approachKm: position ? byRoad(position, from) : 0.8,
      forSomebodyElse: contact !== undefined,
      ...contact,
    });
    for (const driver of asked) offerTo(driver, made);
    return made;
  }
  const freeDrivers = (from: Place, type?: VehicleClass) =>
    [...people.accounts.values()].filter(
      driver =>
        driver.online &&
        !driver.played &&
        !currentRide(driver.id) &&
        (!type || garage.drivenBy(driver)?.type === type) &&
        (!driver.position || straight(driver.position, from) <= driver.radius),
    );

  function answerOffer(driver: Account, id: unknown, accepted: boolean) {
    const of = ride(id);
    const offer = of.offers.findLast(offer => offer.driver === driver.id);
    // An answer that comes twice, because its reply was lost, counts once.
    if (offer && offer.answer === (accepted ? 'accepted' : 'declined')) return;
    if (offer?.answer !== 'open') refuse(409, 'Cette demande de course n’est plus disponible.');
    if (accepted && !of.plannedFor && currentRide(driver.id)) refuse(409, 'Vous avez déjà une course en cours.');
    offer.answer = accepted ? 'accepted' : 'declined';
    notices.changeNotice(offer.notice, { seen: true });
    if (accepted) give(of, driver);
  }
  function give(of: Ride, driver: Account) {
    const vehicle = garage.drivenBy(driver);
    Object.assign(of, { status: 'ACCEPTEE', driver: driver.id, vehicle: vehicle?.id, acceptedAt: now() });
    closeOffers(of, 'missed');
  }

  /** The driver sets off for a planned ride, which becomes his current one. */
  function setOff(of: Ride) {
    if (of.status !== 'ACCEPTEE' || !of.plannedFor) refuse(404, 'Cette course planifiée n’est plus disponible.');
    const current = currentRide(of.driver!);
    if (current && current !== of) refuse(409, 'Terminez d’abord votre course en cours.');
    of.setOff = true;
    if (of.reminder) notices.changeNotice(of.reminder, { 'data.done': true });
  }
  function remind(of: Ride) {
    const { id, driver } = of;
    const data = { done: false, course: { id, lieuDepart: of.from.nom, lieuArrive: of.to.nom } };
    const text = `Rappel : votre course planifiée part de <b>${of.from.nom}</b>.`;
    of.reminder = notices.notify(account(driver).id, { kind: 'course_planifiee', text, data });
  }

  return {
    requestRide,
    answerOffer,
    closeOffers,
    /** May this driver still answer? */
    offerOpen: (driver: number, id: unknown) =>
      rides.rides.get(Number(id))?.offers.some(offer => offer.driver === driver && offer.answer === 'open') ?? false,
    /** The passenger gives up before anybody has taken the ride. */
    withdrawRide: (id: number) => {
      const of = ride(id);
      if (of.status !== 'ATTENTE') return;
      of.status = 'EXPIREE';
      closeOffers(of, 'missed');
    },
    /** Another driver is faster. */
    takeRide: (id: number, driver: number) => {
      const of = ride(id);
      if (of.status === 'ATTENTE') give(of, account(driver));
    },
    setOff,
    /** Reminds the driver of a planned ride; by itself this happens half an hour before. */
    remind: (id: number) => remind(ride(id)),
    /** Brings offers and reminders up to the clock. */
    tick: () => {
      for (const of of rides.rides.values()) {
        if (of.status === 'ATTENTE' && now() - of.createdAt >= OFFER_TIME) {
          of.status = 'EXPIREE';
          closeOffers(of, 'missed');
        }
        const due = of.plannedFor !== undefined && of.plannedFor - now() < REMINDER_TIME;
        if (due && of.status === 'ACCEPTEE' && !of.setOff && !of.reminder) remind(of);
      }
    },
  };
}
