// What stands in the other services at the start: shared trips, rentals, school, shuttle, reviews, tickets and the inbox.
import type { Account } from './accounts/world';
import { DAY, HOUR, MINUTE, startOfDay } from './core';
import { PLACES, TOWNS, byRoad } from './places';
import type { Place } from './places';
import { placeRecord } from './trips/world';
import type { World } from './world';

interface Cast {
  koffi: Account;
  gisele: Account;
  passengers: Account[];
}

export function seedServices(world: World, { koffi, gisele, passengers }: Cast) {
  const now = world.core.now();
  const today = startOfDay(now);
  const passenger = (index: number) => passengers[index]!.id;

  // Shared trips, in the wall-clock texts that the app writes.
  const local = (at: number) => new Date(at - new Date(at).getTimezoneOffset() * MINUTE).toISOString().slice(0, -1);
  const trip = (driver: Account, from: Place, to: Place, at: number, more = {}) => {
    const distance = byRoad(from, to);
    const { prix } = world.tripPrice(2, distance);
    return world.publishTrip(driver, {
      typeTrajet: 'PONCTUEL',
      natureTrajet: 'ALLERSIMPLE',
      lieuDepart: placeRecord(from),
      pointDeRencontre: placeRecord(PLACES[0]!),
      lieuArrivee: placeRecord(to),
      pointDeDescentePrevu: placeRecord(to),
      moyenTransport: 'VOITURE',
      dateHeureDepart: local(at),
      dateHeureArrive: local(at + distance * MINUTE),
      nombrePlace: 3,
      modeReservation: 'MANUEL',
      tailleBagageAutorise: 'Moyen',
      flexibilite: 10,
      infosSup: 'Départ à l’heure, un petit sac par personne.',
      prix: 0,
      prixPublie: prix!,
      distance,
      coord: [from, to].map(({ lat, lng }) => ({ lat, lng })),
      ...more,
    });
  };
  const next = trip(koffi, TOWNS.cotonou, TOWNS.portoNovo, today + DAY + 15 * HOUR, {
    nombrePlace: 1,
    moyenTransport: 'MOTO',
  });
  world.bookTrip(next.id, passenger(0));
  const weekend = trip(gisele, TOWNS.cotonou, TOWNS.bohicon, today + 3 * DAY + 8 * HOUR);
  world.bookTrip(weekend.id, passenger(1));
  Object.assign(world.bookTrip(weekend.id, koffi.id), { state: 'ACTIF', paid: true });
  const past = trip(koffi, TOWNS.ouidah, TOWNS.cotonou, today - 4 * DAY + 17 * HOUR, {
    nombrePlace: 1,
    modeReservation: 'AUTO',
  });
  world.bookTrip(past.id, passenger(2));
  world.addAlert(koffi, {
    lieuDepart: placeRecord(TOWNS.cotonou),
    lieuArrivee: placeRecord(TOWNS.parakou),
    dateHeureDepart: local(today + 5 * DAY + 7 * HOUR),
  });

  // Gisèle lets two of her vehicles.
  const [, tucson, moto] = world.vehiclesOf(gisele);
  for (const [vehicle, price] of [
    [tucson!, 25_000],
    [moto!, 4_000],
  ] as const) {
    world.offerVehicle(gisele, {
      autoMoto: vehicle.id,
      boite: 'MANUELLE',
      prixPublieJournalier: price,
      prixPublieJournalierHorsVille: price * 1.4,
      compagnieAssurance: 'Assurances du Golfe',
      numeroAssurance: `AG-${vehicle.id}`,
    });
    world.publishOffer(vehicle.id);
  }
  const rent = (vehicle: number, client: number, start: number, days: number, more = {}) =>
    world.requestRental(vehicle, client, {
      from: today + start * DAY + 8 * HOUR,
      to: today + (start + days) * DAY + 18 * HOUR,
      quiet: true,
      ...more,
    });
  rent(tucson!.id, passenger(4), 4, 2);
  rent(tucson!.id, passenger(5), 9, 3, {
    outOfTown: true,
    town: 'Parakou',
    message: 'C’est pour un mariage à Parakou.',
  });
  Object.assign(rent(moto!.id, passenger(6), 0, 1), { state: 'acceptee', paid: true });

  // Two children whom Koffi takes to school.
  const [home, school] = [PLACES[12]!, PLACES[5]!];
  const children = ['Merveille', 'Elvis'].map((firstname, index) =>
    world.addChild({
      firstname,
      lastname: passengers[7]!.identity.lastname,
      girl: index === 0,
      birthday: `${2016 + index * 2}-09-0${index + 3}`,
      allergies: index ? 'Aucune' : 'Arachides',
      needs: 'Aucun',
      home,
      school,
      parent: passenger(7),
      picture: world.drawnFile('face', 41 + index),
    }),
  );
  for (let day = -12; day <= 3; day++) {
    const morning = today + day * DAY + 7 * HOUR;
    if ([0, 6].includes(new Date(morning).getDay())) continue;
    const over = morning < now;
    const made = world.addSchoolTrip(
      koffi,
      morning,
      true,
      children,
      over ? { state: 'TERMINEE', startedAt: morning, endedAt: morning + 24 * MINUTE } : {},
    );
    if (!over) continue;
    for (const steps of made.steps) {
      Object.assign(steps, {
        waitingAt: morning + 9 * MINUTE,
        boardedAt: morning + 11 * MINUTE,
        arrivedAt: morning + 24 * MINUTE,
      });
    }
  }
  // One that can be driven right away.
  world.addSchoolTrip(koffi, Math.ceil((now + 45 * MINUTE) / (5 * MINUTE)) * 5 * MINUTE, false, children);

  const airport = PLACES[3]!;
  const shuttle = { driver: koffi.id, passenger: passenger(8), from: PLACES[8]!, to: airport };
  const before = now - 2 * DAY;
  world.assignShuttle(
    {
      ...shuttle,
      departure: before,
      createdAt: before - DAY,
      state: 'TERMINEE',
      startedAt: before,
      endedAt: before + 20 * MINUTE,
    },
    true,
  );
  world.assignShuttle(
    { ...shuttle, from: airport, to: PLACES[9]!, passenger: passenger(9), departure: now + 3 * HOUR },
    true,
  );

  const words = [
    'Conduite prudente et conducteur très poli.',
    'Arrivé à l’heure, je recommande.',
    'Casque propre, trajet agréable.',
    'Bon conducteur, mais il roule un peu vite.',
  ];
  words.forEach((text, index) =>
    world.review({
      sender: passenger(index + 10),
      receiver: koffi.id,
      text,
      stars: index === 3 ? 3 : 5,
      at: now - (index * 9 + 2) * DAY,
    }),
  );
  world.review({
    sender: koffi.id,
    receiver: passenger(2),
    trip: past.id,
    text: 'Passagère ponctuelle.',
    stars: 5,
    at: now - 4 * DAY,
  });

  const open = world.openTicket(koffi, 'Le bonus de mardi n’apparaît pas sur mon portefeuille.', undefined, {
    at: now - 2 * DAY,
  });
  world.answerTicket(open.id, '<p>Bonjour Koffi, nous vérifions et revenons vers vous <b>aujourd’hui</b>.</p>');
  const solved = world.openTicket(
    koffi,
    'La carte reste blanche quand je traverse le pont.',
    world.drawnFile('paper', 3),
    { at: now - 20 * DAY },
  );
  world.answerTicket(solved.id, '<p>C’est corrigé dans la dernière version. Merci !</p>', 'closed');

  world.reportRadar(gisele, PLACES[6]!);
  world.exchangePoints(koffi, 2, { state: 'RECEIVED', at: now - 30 * DAY });
  world.exchangePoints(koffi, 1, { at: now - 2 * DAY });

  const { documents } = world.core.services;
  for (const { id, identity } of world.accounts.values()) {
    documents.set(`tokens/${id}`, { username: `${identity.firstname} ${identity.lastname[0]}`, tokens: [] });
  }
  const inbox = { kind: 'information', quiet: true };
  const welcome = 'Bienvenue parmi les conducteurs ! Votre compte est <b>validé</b>.';
  world.notify(koffi.id, { ...inbox, text: welcome, at: koffi.joined, seen: true });
  const rain = 'Pluie annoncée cet après-midi : roulez prudemment et couvrez votre passager.';
  world.notify(koffi.id, { ...inbox, text: rain, at: now - 3 * HOUR });
  const chat = documents.add('messages', { users: [passenger(0), koffi.id] });
  documents.add(`messages/${chat}/chats`, {
    text: 'Bonjour, peut-on partir à 15 h pour Porto-Novo ?',
    date: new Date(now - HOUR),
    seen: false,
    sender: passenger(0),
    receiver: koffi.id,
    senderName: `${passengers[0]!.identity.firstname} ${passengers[0]!.identity.lastname[0]}`,
  });
}
