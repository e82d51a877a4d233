// Vehicles for rent: an owner's offers, the requests for them, and what becomes of a booking.
import type { Account } from '../accounts/world';
import { Stamp } from '../../../src/lib/stamp';
import { DAY, dayOf, iso, refuse } from '../core';
import type { JsonObject } from '../core';
import type { Vehicle } from '../accounts/vehicles';
import type { World } from '../world';

/**
 * A booking from request to return. The owner's answer, the payment and a cancellation are kept
 * apart: cancelling leaves state and paid as they were, so code that looks for live bookings has
 * to test cancelled as well.
 */
interface Rental {
  id: number;
  vehicle: number;
  client: number;
  /**
   * Start and return are instants in milliseconds; end() overwrites them with the real ones.
   */
  from: number;
  to: number;
  at: number;
  /** Outside the owner's town, at a price that he names. */
  outOfTown: boolean;
  town?: string;
  /**
   * The owner's price for a day, without commission. It is copied from the offer at the request,
   * so a later change or withdrawal of the offer does not alter the booking.
   */
  daily: number;
  message: string;
  state: 'attente' | 'acceptee' | 'refusee';
  paid: boolean;
  cancelled?: { at: number; reason: string };
}

/**
 * The list is shared: all hands out the same array that the methods below add to, and the reviews
 * read it to find a client's last rental. New bookings go at the end, which makes the last match
 * the newest.
 */
export function createRentals({ core, files, messages, accounts, vehicles }: World) {
  const rentals: Rental[] = [];

  const vehicleOf = (rental: Rental) => vehicles.all.get(rental.vehicle) ?? refuse(404, 'Véhicule introuvable.');
  // A booking does not store its owner, so ownership is found through the vehicle. An unknown id
  // gives 404, a booking of somebody else's vehicle 403.
  const ownRental = (owner: Account, id: unknown) => {
    const found = rentals.find(rental => rental.id === Number(id)) ?? refuse(404, 'Réservation introuvable.');
    return vehicleOf(found).owner === owner.id ? found : refuse(403, 'Ce véhicule n’est pas le vôtre.');
  };
  // Every day begun counts in full, with one as the minimum: 58 hours make 3 days, and a rental
  // that ends the moment it starts makes 1.
  const days = ({ from, to }: Pick<Rental, 'from' | 'to'>) => Math.max(1, Math.ceil((to - from) / DAY));

  /** What clients pay for a day: the platform adds its commission to the owner's price. */
  const withCommission = (price: number) => Math.round(price * 1.1);
  /** Both prices of a day, in town or out of it. */
  const pricesOf = (price: number | undefined, where: '' | 'HorsVille') => ({
    [`prixPublieJournalier${where}`]: price ?? null,
    [`prixJournalier${where}`]: price === undefined ? null : withCommission(price),
  });

  /** The vehicle as clients see it. */
  function offerRecord(vehicle: Vehicle): JsonObject {
    // Undefined for a vehicle that is not for rent. The record is still complete then, with null
    // prices, the status RETIRE and isVisible false.
    const { offer } = vehicle;
    const owner = accounts.get(vehicle.owner);
    const { identity } = owner;
    return {
      id: vehicle.id,
      types: vehicle.nombreSieges > 2 ? 'VOITURE' : 'MOTO',
      marque: vehicle.autoMotoName,
      model: vehicle.autoMotoModel,
      motorisation: vehicle.autoMotoMotorisation,
      climatisation: vehicle.aClimatisation,
      boite: offer?.gearbox ?? 'MANUELLE',
      kmAuCompteur: null,
      kmAvantVidange: null,
      anneeMiseEnCirculation: vehicle.autoMotoAnneeMiseEnCirculation,
      nombreSieges: vehicle.nombreSieges,
      couleur: vehicle.autoMotoCouleur,
      immatriculation: vehicle.autoMotoImmatriculation,
      lieu: { nom: offer?.town ?? '', latitude: identity.latitude, longitude: identity.longitude },
      ...pricesOf(offer?.daily, ''),
      ...pricesOf(offer?.dailyOut, 'HorsVille'),
      compagnieAssurance: offer?.insurer ?? null,
      numeroAssurance: offer?.insuranceNumber ?? null,
      statut: offer ? 'DISPONIBLE' : 'RETIRE',
      user: owner.id,
      agence: 0,
      // Present only when a driver comes with the vehicle.
      chauffeur: offer?.withDriver ? owner.id : null,
      dateCreation: iso(owner.joined),
      isVisible: offer?.published ?? false,
      autoMoto: vehicle.id,
      vehiculePicture: vehicle.pictures.map(files.address),
    };
  }
  /** The same, with the driver who comes along in full. */
  const staffed = (vehicle: Vehicle): JsonObject => ({
    ...offerRecord(vehicle),
    chauffeur: vehicle.offer?.withDriver ? accounts.userRecord(accounts.get(vehicle.owner)) : null,
  });
  // Two fields tell the state: statut only whether it was cancelled, etat what the owner answered.
  // The fraisReservation here is the bare price of one day; onDay and bill give the whole sum with
  // commission under that same key.
  const rentalRecord = (of: Rental): JsonObject => ({
    id: of.id,
    idVehicule: of.vehicle,
    idLocationReservation: of.id,
    fraisReservation: of.daily,
    dateDepart: iso(of.from),
    dateRetour: iso(of.to),
    messageLaisser: of.message,
    statut: of.cancelled ? 'ANNULE' : 'ACTIF',
    dateReservation: iso(of.at),
    estPayer: of.paid,
    idClient: of.client,
    horsPerimetre: of.outOfTown,
    nombreJours: days(of),
    client: accounts.userRecord(accounts.get(of.client)),
    etat: of.state,
  });

  /** What every notification about a rental names. */
  function facts(of: Rental) {
    // The cost below is the owner's share, without commission: 25,000 a day for 3 days gives
    // 75,000. It is computed at each call, so a notice shows the price and dates of that moment.
    // The object is new each time, and callers may add to it.
    const vehicle = vehicleOf(of);
    const [owner, client] = [accounts.get(vehicle.owner), accounts.get(of.client)];
    return {
      owner,
      client,
      data: {
        conducteur: owner.identity.firstname,
        passager: `${client.identity.firstname} ${client.identity.lastname[0]}.`,
        periode: `Du ${dayOf(of.from)} au ${dayOf(of.to)}`,
        heureDebut: Stamp.local(of.from).toTime(),
        heureFin: Stamp.local(of.to).toTime(),
        cout: of.daily * days(of),
        marque: `${vehicle.autoMotoName} ${vehicle.autoMotoModel}`,
        idClient: client.id,
        idReservation: of.id,
      },
    };
  }
  function tellClient(of: Rental) {
    const type = 'carsharing_request_accepted';
    // Has to run after the answer has stored a new price, or the client would read the old cost.
    const { client, data } = facts(of);
    messages.notify(client.id, { kind: type, type, text: 'Votre demande est acceptée.', data });
  }
  function tellPayment(of: Rental) {
    const { owner, client, data } = facts(of);
    const { autoMotoName: marque, autoMotoModel: model, autoMotoImmatriculation: immatriculation } = vehicleOf(of);
    const written = (at: number) => `${dayOf(at)} ${Stamp.local(at).toTime()}`;
    // Common to both notices. Its marque is the make alone and replaces the one from facts, which
    // joins make and model.
    const paid = {
      ...data,
      marque,
      model,
      immatriculation,
      reservation: of.id,
      dateDebut: written(of.from),
      dateFin: written(of.to),
    };
    const forOwner = 'carsharing_confirmation_conducteur';
    const text = 'Le paiement de la location est confirmé.';
    // Each side gets the other's phone number, and only here, once the rental is paid.
    messages.notify(owner.id, {
      kind: forOwner,
      type: forOwner,
      text,
      data: { ...paid, contactPassager: client.phone },
    });
    const forClient = 'carsharing_confirmation_passager';
    messages.notify(client.id, {
      kind: forClient,
      type: forClient,
      text,
      data: {
        ...paid,
        proprietaire: owner.identity.firstname,
        contactProprietaire: owner.phone,
        idConducteur: owner.id,
      },
    });
  }

  /** The vehicle is back, and its client tells how the owner was. */
  function askForReview(of: Rental, notice: { at?: number; seen?: boolean; quiet?: boolean } = {}) {
    const { owner, client } = facts(of);
    const { role, identity, photos } = owner;
    const isAgence = role === 'agency';
    const data = {
      isAgence,
      idProprietaire: owner.id,
      idReservation: of.id,
      vehiculeID: of.vehicle,
      agenceName: isAgence ? identity.lastname : identity.firstname,
      // A document is written before anybody knows by which address phones reach the platform.
      agenceImage: photos.profil.code ? `/files/${photos.profil.code}` : '',
      dateLocation: iso(of.from),
    };
    const text = 'Comment s’est passée votre location ? Donnez votre avis.';
    // The notice comes last so that its date and flags apply. The seed uses this to place the
    // message at the end of a past rental, already seen.
    messages.notify(client.id, { kind: 'location_notation', type: 'location_notation', text, data, ...notice });
  }

  return {
    all: rentals,
    /** A new offer waits for the platform, which publishes it. */
    offer: (owner: Account, form: JsonObject) => {
      const vehicle = vehicles.own(owner, form.autoMoto);
      const daily = Math.round(Number(form.prixPublieJournalier));
      // Written as a negation so that NaN is refused too. Rounding comes first, so a price of 0.4
      // is refused as 0.
      if (!(daily > 0)) refuse(400, 'Veuillez saisir un prix journalier.');
      // One offer per vehicle: it has to be withdrawn before it can be offered on other terms.
      if (vehicle.offer) refuse(409, 'Ce véhicule est déjà en location.');
      // Starts hidden until publish is called. An absent or zero price for trips out of town falls
      // back to the normal one, and the town is the last part of the owner's address, so "Akpakpa,
      // Cotonou" gives Cotonou.
      vehicle.offer = {
        published: false,
        daily,
        dailyOut: Math.round(Number(form.prixPublieJournalierHorsVille)) || daily,
        gearbox: form.boite === 'MANUELLE' ? 'MANUELLE' : 'AUTO',
        insurer: String(form.compagnieAssurance ?? ''),
        insuranceNumber: String(form.numeroAssurance ?? ''),
        withDriver: form.chauffeur === true,
        town: owner.identity.adresse?.split(',').at(-1)?.trim() ?? 'Cotonou',
      };
    },
    publish: (id: number) => {
      const offer = vehicles.all.get(id)?.offer ?? refuse(404, 'Ce véhicule n’est pas en location.');
      offer.published = true;
    },
    withdraw: (owner: Account, id: unknown) => {
      const vehicle = vehicles.own(owner, id);
      // Only an accepted booking that is neither cancelled nor over holds the vehicle back.
      // Requests without an answer do not.
      const taken = rentals.some(
        of => of.vehicle === vehicle.id && of.state === 'acceptee' && !of.cancelled && of.to > core.now(),
      );
      if (taken) refuse(409, 'Ce véhicule est réservé : vous ne pouvez pas encore le retirer.');
      // Removes the offer but no bookings. They keep their own price, so the owner can still
      // answer and bill them.
      vehicle.offer = undefined;
    },
    /** A client asks for a vehicle. */
    request: (
      vehicle: number,
      client: number,
      {
        from,
        to,
        outOfTown = false,
        town,
        message = 'Bonjour, votre véhicule est-il disponible ?',
        quiet,
        isSettled = false,
      }: {
        from: number;
        to: number;
        outOfTown?: boolean;
        town?: string;
        message?: string;
        /**
         * Concerns the notification alone; the booking is made either way.
         */
        quiet?: boolean;
        /** Its owner has accepted it, and its client has paid: nothing is left to answer. */
        isSettled?: boolean;
      },
    ): Rental => {
      const wanted = vehicles.all.get(vehicle);
      const offer = wanted?.offer ?? refuse(404, 'Ce véhicule n’est pas en location.');
      // The price is fixed here, before any answer. For a trip out of town it is a proposal that
      // the owner can replace in answer().
      const daily = outOfTown ? offer.dailyOut : offer.daily;
      // A settled rental is dated no later than its start, so one that began 12 days ago was also
      // requested then. Others are dated now.
      const made: Rental = {
        id: core.nextId(),
        vehicle,
        client: accounts.get(client).id,
        from,
        to,
        at: isSettled ? Math.min(from, core.now()) : core.now(),
        outOfTown,
        town,
        daily,
        message,
        state: isSettled ? 'acceptee' : 'attente',
        paid: isSettled,
      };
      rentals.push(made);
      const { owner, data } = facts(made);
      const { firstname } = accounts.get(client).identity;
      const type = `carsharing_request_to_conducteur${outOfTown ? '_when_hors_ville' : ''}`;
      // Must happen before notify, which is given this same object. For 4 days out of town at
      // 35,000 the message says 35,000 and not 140,000.
      Object.assign(data, {
        // Out of town the owner names the price of a day.
        ...(outOfTown && { cout: daily }),
        perimetre: outOfTown ? 'Hors ville' : 'En ville',
        ville: town ?? offer.town,
      });
      const text = `${firstname} souhaite louer votre véhicule.`;
      // Marks the notice of a settled rental as seen and used, so that it does not look like a
      // request still waiting.
      const done = { at: made.at, seen: true, more: { used: true } };
      messages.notify(owner.id, { kind: type, type, text, data, quiet, ...(isSettled && done) });
      return made;
    },
    answer: (owner: Account, id: unknown, accepted: boolean, price?: unknown) => {
      const of = ownRental(owner, id);
      const state = accepted ? 'acceptee' : 'refusee';
      // The same answer may be repeated, but an answer cannot be turned into its opposite.
      if (of.state !== 'attente' && of.state !== state) refuse(409, 'Vous avez déjà répondu à cette demande.');
      if (price !== undefined) {
        if (!(Number(price) > 0)) refuse(400, 'Veuillez saisir un prix.');
        // Stored before the client is told, because the message computes the cost from it.
        of.daily = Math.round(Number(price));
      }
      // A repeated answer stops here, so the client is not notified a second time.
      if (of.state === state) return;
      of.state = state;
      if (accepted) tellClient(of);
    },
    /** The client pays, and both hear how to reach each other. */
    pay: (id: number) => {
      const of = rentals.find(rental => rental.id === id) ?? refuse(404, 'Réservation introuvable.');
      // Payment needs the owner's acceptance first; waiting and refused requests both get a 409.
      if (of.state !== 'acceptee') refuse(409, 'Cette demande n’est pas acceptée.');
      of.paid = true;
      tellPayment(of);
    },
    end: (id: number) => {
      const of = rentals.find(rental => rental.id === id) ?? refuse(404, 'Réservation introuvable.');
      // The return is now. A start in the future is pulled back to now as well, so that it never
      // lies after the return: a rental booked for tomorrow and ended today counts as one day.
      Object.assign(of, { from: Math.min(of.from, core.now()), to: core.now() });
      askForReview(of);
    },
    askForReview,
    cancel: (owner: Account, id: unknown, reason: string) => {
      const of = ownRental(owner, id);
      // Possible only before the start; from that moment on the booking can no longer be
      // cancelled.
      if (of.from <= core.now()) refuse(409, 'Cette location a déjà commencé.');
      // Cancelling again changes nothing: the first date and reason are kept.
      of.cancelled ??= { at: core.now(), reason };
    },
    requests: (owner: Account): JsonObject[] =>
      vehicles.of(owner).flatMap(vehicle => {
        // Leaves out cancelled and finished bookings but keeps every answer, refused ones
        // included; the etat of each record tells them apart. Vehicles with nothing left are
        // dropped from the result.
        const reservations = rentals.filter(of => of.vehicle === vehicle.id && !of.cancelled && of.to > core.now());
        return reservations.length
          ? [{ vehicule: offerRecord(vehicle), reservations: reservations.map(rentalRecord) }]
          : [];
      }),
    // Days are compared as text, so the given day must be written the way dayOf writes it. The
    // first and last day both belong to the rental.
    onDay: (owner: Account, day: string): JsonObject[] =>
      rentals
        .filter(
          of =>
            vehicleOf(of).owner === owner.id && of.state === 'acceptee' && dayOf(of.from) <= day && day <= dayOf(of.to),
        )
        .map(of => ({
          ...rentalRecord(of),
          fraisReservation: withCommission(of.daily) * days(of),
          vehicule: staffed(vehicleOf(of)),
        })),
    // What a client sees for chosen dates. The commission is added and rounded per day, then
    // multiplied: 25,000 becomes 27,500, and 3 days cost 82,500. Without an offer the totals are
    // 0.
    vehicle: (id: unknown, from: number, to: number): JsonObject => {
      const vehicle = vehicles.all.get(Number(id)) ?? refuse(404, 'Véhicule introuvable.');
      const count = days({ from, to });
      // All requests still waiting for this vehicle, whether or not they touch the dates asked
      // for.
      const waiting = rentals.filter(of => of.vehicle === vehicle.id && of.state === 'attente');
      return {
        vehicule: {
          ...staffed(vehicle),
          prixTotal: withCommission(vehicle.offer?.daily ?? 0) * count,
          prixTotalHorsVille: withCommission(vehicle.offer?.dailyOut ?? 0) * count,
          reservationAttente: waiting.map(rentalRecord),
        },
      };
    },
    bill: (owner: Account, id: unknown): JsonObject => {
      const of = ownRental(owner, id);
      const vehicle = vehicleOf(of);
      // The price of this booking replaces the one in the offer, but only for the kind of trip it
      // was; the other price stays as offered. At 35,000 a day out of town, 4 days come to 38,500
      // times 4, so 154,000.
      return {
        id: of.id,
        idVehicule: {
          ...offerRecord(vehicle),
          // Out of town the owner may have named another price for this rental.
          ...pricesOf(of.daily, of.outOfTown ? 'HorsVille' : ''),
          user: accounts.userRecord(accounts.get(vehicle.owner)),
        },
        fraisReservation: withCommission(of.daily) * days(of),
        dateReservation: iso(of.at),
        dateDepart: iso(of.from),
        dateRetour: iso(of.to),
        horsPerimetre: of.outOfTown,
        statut: of.cancelled ? 'ANNULE' : 'ACTIF',
        ville: of.town ?? vehicle.offer?.town ?? null,
        estPayer: of.paid,
        idClient: of.client,
        nombreJours: days(of),
      };
    },
  };
}
