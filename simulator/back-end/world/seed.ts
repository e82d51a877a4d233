// The people the platform starts with, and a year of their rides. All of them are made up.
import type { Account, Identity, PhotoState, Preferences } from './accounts';
import { DAY, HOUR, MINUTE, startOfDay } from './core';
import { PLACES, byRoad } from './places';
import type { Ride } from './ride';
import type { VehicleClass } from './vehicles';
import type { World } from './world';

export const PASSWORD = 'demo1234';
/** Who can sign in, all with the same password; the first is the driver whom the start page names. */
export const DEMO_ACCOUNTS = [
  { phone: '0161000001', about: 'Koffi, conducteur de moto, compte validé' },
  { phone: '0161000002', about: 'Afi, nouvelle inscrite, rien de rempli' },
  { phone: '0161000003', about: 'Rodrigue, photo de pièce d’identité rejetée' },
  { phone: '0161000004', about: 'Gisèle, propriétaire de voitures à louer' },
  { phone: '0161000005', about: 'Sènan, conducteur de voiture VIP, abonné' },
] as const;

const WOMEN = [
  'Prisca',
  'Mariam',
  'Bérénice',
  'Nadège',
  'Estelle',
  'Solange',
  'Clarisse',
  'Aïcha',
  'Rachidath',
  'Flora',
];
const MEN = ['Arnaud', 'Idrissou', 'Landry', 'Wilfried', 'Romuald', 'Fidèle', 'Hervé', 'Moussa', 'Ghislain', 'Yaovi'];
const FAMILIES = [
  'Adjovi',
  'Hounkpatin',
  'Gbaguidi',
  'Tossou',
  'Akplogan',
  'Sossa',
  'Kpadonou',
  'Dansou',
  'Hounsou',
  'Bio',
  'Sanni',
  'Orou',
  'Lawani',
  'Amoussou',
  'Agossou',
  'Kiki',
];

const DAYS_OF_HISTORY = 395;
/** The wallet shows this many days; what was before is in its first line. */
const DAYS_OF_MONEY = 21;

export function seed(world: World) {
  const { core, random } = { core: world.core, random: world.core.random };
  const now = core.now();
  let people = 0;

  const mail = ({ firstname, lastname }: Pick<Identity, 'firstname' | 'lastname'>) =>
    `${firstname}.${lastname}@exemple.bj`
      .normalize('NFD')
      .replace(/[^\w.@]/g, '')
      .toLowerCase();
  const named = (firstname: string, lastname: string) => ({
    firstname,
    lastname,
    email: mail({ firstname, lastname }),
  });

  function passenger(): Account {
    const woman = people++ % 2 === 1;
    const identity = named(random.pick(woman ? WOMEN : MEN), random.pick(FAMILIES));
    return world.addAccount({
      role: 'passenger',
      phone: `01620000${String(people).padStart(2, '0')}`,
      identity: { ...identity, email: identity.email.replace('@', `${people}@`), genre: woman ? 'F' : 'M' },
      photos: { profil: { state: 'valide', code: world.drawnFile('face', people - 1) } },
      joined: now - random.between(30, 900) * DAY,
      rating: random.between(3, 5),
      votes: random.between(2, 60),
    });
  }

  const preferences = (userType: string, genre: string): Preferences => ({
    userType,
    genre,
    enjoyMusicInCar: 'DEPEND',
    discussInCar: 'ALWAYS',
    smokeInCar: 'NEVER',
    eatInCar: 'DEPEND',
    acceptPeopleDisabilities: 'ALWAYS',
    tolerateStops: 'ALWAYS',
  });
  const home = (index: number, work: number): Partial<Identity> => ({
    adresse: PLACES[index]!.nom,
    latitude: PLACES[index]!.lat,
    longitude: PLACES[index]!.lng,
    workPlaceName: PLACES[work]!.nom,
    latWorkPlace: PLACES[work]!.lat,
    lngWorkPlace: PLACES[work]!.lng,
  });

  interface Wheels {
    name: string;
    model: string;
    colour: string;
    plate: string;
    type: VehicleClass;
    seats: number;
    drawing: 'moto' | 'car';
    variant: number;
  }
  function vehicleFor(owner: Account, wheels: Wheels, verified = true) {
    return world.addVehicle(
      owner,
      {
        autoMotoName: wheels.name,
        autoMotoImmatriculation: wheels.plate,
        autoMotoModel: wheels.model,
        autoMotoCouleur: wheels.colour,
        autoMotoNumeroCarteGrise: `CG${100_000 + owner.id * 7}`,
        autoMotoMotorisation: 'Essence',
        autoMotoAnneeMiseEnCirculation: String(2016 + (wheels.variant % 7)),
        aClimatisation: wheels.type === 'VIP' || wheels.type === 'CONFORT',
        nombreSieges: wheels.seats,
      },
      { type: wheels.type, verified, pictures: [world.drawnFile(wheels.drawing, wheels.variant)] },
    );
  }

  /** A driver with everything filled in and validated. */
  function driver(phone: string, firstname: string, lastname: string, more: Partial<Account>, wheels: Wheels): Account {
    const face = world.drawnFile('face', wheels.variant);
    const woman = wheels.variant % 2 === 1;
    const valid = (code: string) => ({ state: 'valide' as PhotoState, code });
    const start = new Date(now - 200 * DAY).toISOString();
    const made = world.addAccount({
      role: 'driver',
      phone,
      password: PASSWORD,
      joined: now - (DAYS_OF_HISTORY + 12) * DAY,
      rating: 4,
      votes: 180,
      level: 'K-Qualifié',
      licence: {
        issueDate: '2014-06-12',
        startDate: '2014-06-12',
        permisCategorie: wheels.seats > 2 ? 'B' : 'A1',
        permisNumber: `BJ${200_000 + wheels.variant * 311}`,
        deliveredPlace: 'Cotonou',
        assureur: 'Assurances du Golfe',
        typeAssurance: 'Tiers simple',
        assuredAt: start,
        assuranceEndAt: new Date(now + 165 * DAY).toISOString(),
      },
      photos: {
        profil: valid(face),
        cni: valid(world.drawnFile('paper', wheels.variant)),
        permis: valid(world.drawnFile('paper', wheels.variant)),
        assurance: valid(world.drawnFile('paper', wheels.variant)),
      },
      preferences: preferences(wheels.seats > 2 ? 'TAXIMAN' : 'CONDUCTEUR', woman ? 'F' : 'M'),
      identity: {
        ...named(firstname, lastname),
        birthday: `19${88 + (wheels.variant % 8)}-04-17`,
        genre: woman ? 'F' : 'M',
        profession: 'Conducteur',
        apropos: 'Ponctuel et prudent, je connais bien la ville.',
        personneUrgence: random.pick(woman ? MEN : WOMEN),
        contactUrgence: '0163000001',
        indicatifContactTel: '+229',
        ...home(wheels.variant % PLACES.length, 0),
      },
      ...more,
    });
    world.drive(made, vehicleFor(made, wheels).id);
    return made;
  }

  const boxer: Wheels = {
    name: 'Bajaj',
    model: 'Boxer 125',
    colour: 'Verte',
    plate: 'BK 4821 RB',
    type: 'ZEM',
    seats: 2,
    drawing: 'moto',
    variant: 0,
  };
  const koffi = driver('0161000001', 'Koffi', 'Dossou', { kidway: 'ACTIF' }, boxer);
  world.addAccount({
    role: 'driver',
    phone: '0161000002',
    password: PASSWORD,
    identity: named('Afi', 'Mensah'),
    sponsor: koffi.id,
  });
  const rodrigue = driver(
    '0161000003',
    'Rodrigue',
    'Tossou',
    { level: 'K-Débutant', rating: 0, votes: 0, joined: now - 9 * DAY, sponsor: koffi.id },
    { ...boxer, plate: 'BM 1177 RB', colour: 'Bleue', variant: 2 },
  );
  rodrigue.photos.cni.state = 'rejetee';
  const gisele = driver(
    '0161000004',
    'Gisèle',
    'Amoussou',
    {},
    {
      name: 'Toyota',
      model: 'Corolla',
      colour: 'Rouge',
      plate: 'BL 3305 RB',
      type: 'CONFORT',
      seats: 5,
      drawing: 'car',
      variant: 3,
    },
  );
  vehicleFor(gisele, {
    name: 'Hyundai',
    model: 'Tucson',
    colour: 'Grise',
    plate: 'BN 7410 RB',
    type: 'CONFORT',
    seats: 5,
    drawing: 'car',
    variant: 5,
  });
  vehicleFor(gisele, {
    name: 'Haojue',
    model: 'HJ 125',
    colour: 'Orange',
    plate: 'BN 2096 RB',
    type: 'ZEM',
    seats: 2,
    drawing: 'moto',
    variant: 1,
  });
  driver(
    '0161000005',
    'Sènan',
    'Agossou',
    { subscribed: true, level: 'K-Ambassadeur', rating: 5 },
    {
      name: 'Toyota',
      model: 'Land Cruiser Prado',
      colour: 'Noire',
      plate: 'BP 0052 RB',
      type: 'VIP',
      seats: 5,
      drawing: 'car',
      variant: 4,
    },
  );

  const CLASSES: VehicleClass[] = ['ZEM', 'ZEM', 'ZEM', 'TRICYCLE', 'BASIC', 'CONFORT', 'ZEM', 'VIP', 'ZEM'];
  CLASSES.forEach((type, index) => {
    const at = PLACES[(index * 7 + 1) % PLACES.length]!;
    const seats = type === 'ZEM' ? 2 : type === 'TRICYCLE' ? 3 : 5;
    const position = {
      lat: at.lat + random.between(-40, 40) / 10_000,
      lng: at.lng + random.between(-40, 40) / 10_000,
      heading: random.between(0, 359),
      at: now,
    };
    driver(
      `016400000${index}`,
      (index % 2 ? WOMEN : MEN)[index]!,
      FAMILIES[index]!,
      { played: true, online: true, position, rating: random.between(3, 5) },
      {
        ...boxer,
        plate: `BQ 11${10 + index} RB`,
        type,
        seats,
        drawing: seats === 2 ? 'moto' : 'car',
        variant: index + 10,
      },
    );
  });

  const passengers = Array.from({ length: 24 }, passenger);
  for (const { id, identity } of world.accounts.values()) {
    core.services.documents.set(`tokens/${id}`, {
      username: `${identity.firstname} ${identity.lastname[0]}`,
      tokens: [],
    });
  }

  /** One finished ride, or now and then one that came to nothing. */
  function pastRide(at: number): Ride {
    const from = random.pick(PLACES);
    const to = random.pick(PLACES.filter(place => place !== from && byRoad(place, from) < 9));
    const street = random.chance(0.12);
    const hourly = !street && random.chance(0.02);
    const km = byRoad(from, to);
    const waiting = at + random.between(2, 7) * MINUTE;
    const start = street ? at : waiting + random.between(20, 300) * 1000;
    const end = start + (hourly ? random.between(50, 170) * MINUTE : (km * 2.6 + random.between(1, 6)) * MINUTE);
    const pauses = !hourly && random.chance(0.05) ? [{ start: start + 2 * MINUTE, end: start + 5 * MINUTE }] : [];
    const given: Partial<Ride> = street
      ? {
          dialling: '+229',
          phone: random.pick(passengers).phone,
          trace: [from, to].map(({ lat, lng }) => ({ lat, lng, head: 0 })),
        }
      : {
          passenger: random.pick(passengers).id,
          approachKm: random.between(20, 240) / 100,
          acceptedAt: at + 9_000,
          waitingSince: waiting,
          cash: random.chance(0.8),
          reduction: random.chance(0.06) ? 100 : 0,
          ...(random.chance(0.45) && { stars: random.between(3, 5) }),
        };
    const base = {
      type: 'ZEM' as const,
      driver: koffi.id,
      vehicle: world.drivenBy(koffi)!.id,
      from,
      to,
      createdAt: at,
      hourly,
    };
    if (!street && random.chance(0.05)) {
      const cancelledBy = random.pick(['driver', 'passenger'] as const);
      return world.addRide({
        ...base,
        ...given,
        status: 'ANNULEE',
        cancelledBy,
        cancelledAt: waiting,
        cancelReason: 'Empêchement',
      });
    }
    return world.addRide({ ...base, ...given, status: 'TERMINEE', startedAt: start, endedAt: Math.round(end), pauses });
  }

  const book = { way: 'MOBILE MONEY', title: 'Recharge' };
  world.book(koffi, { ...book, amount: 6_000, incoming: true, at: now - DAYS_OF_MONEY * DAY });
  for (let day = DAYS_OF_HISTORY; day >= 0; day--) {
    const morning = startOfDay(now - day * DAY) + 6.5 * HOUR;
    const sunday = new Date(morning).getDay() === 0;
    if (sunday ? random.chance(0.7) : random.chance(0.06)) continue;
    let at = morning + random.between(0, 40) * MINUTE;
    for (let count = random.between(6, 15); count > 0; count--) {
      if (at + HOUR > now) break;
      const ride = pastRide(at);
      if (ride.status === 'TERMINEE' && day < DAYS_OF_MONEY) world.settle(ride);
      at = (ride.endedAt ?? at + 10 * MINUTE) + random.between(8, 75) * MINUTE;
    }
    const balance = world.balance(koffi);
    const evening = Math.min(at, now);
    if (day > 0 && day < DAYS_OF_MONEY && balance > 14_000) {
      world.book(koffi, {
        way: 'MOBILE MONEY',
        title: 'Retrait',
        transfer: true,
        amount: 8_000,
        incoming: false,
        at: evening,
      });
    } else if (day < DAYS_OF_MONEY && balance < 2_000) {
      world.book(koffi, { ...book, amount: 5_000, incoming: true, at: evening });
    }
  }

  world.addRide({
    status: 'ACCEPTEE',
    type: 'ZEM',
    passenger: passengers[3]!.id,
    driver: koffi.id,
    vehicle: world.drivenBy(koffi)!.id,
    from: PLACES[12]!,
    to: PLACES[3]!,
    plannedFor: startOfDay(now + DAY) + 7.5 * HOUR,
    acceptedAt: now - 2 * HOUR,
    createdAt: now - 2 * HOUR,
  });

  const inbox = { type: 'system_notification', kind: 'information', quiet: true };
  world.notify(koffi.id, {
    ...inbox,
    text: 'Bienvenue parmi les conducteurs ! Votre compte est <b>validé</b>.',
    at: koffi.joined,
    seen: true,
  });
  world.notify(koffi.id, {
    ...inbox,
    text: 'Pluie annoncée cet après-midi : roulez prudemment et couvrez votre passager.',
    at: now - 3 * HOUR,
  });
  world.reportRadar(gisele, PLACES[6]!);
}
