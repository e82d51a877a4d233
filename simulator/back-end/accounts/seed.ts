// The people the platform starts with: drivers in every state, their vehicles, and passengers. All of them are made up.
import { PASSWORD } from './demo';
import { PREFERENCES } from './world';
import type { Account, Identity } from './world';
import { DAY } from '../core';
import { PLACES, TOWNS } from '../places';
import { DAYS_OF_HISTORY } from '../rides/seed';
import type { VehicleClass } from '../../../src/lib/vehicles';
import type { Vehicle } from './vehicles';
import type { World } from '../world';

/** Who plays a part in what the other subjects start with. */
export type Cast = ReturnType<typeof seedPeople>;

/**
 * This list also decides who counts as a woman in `addDriver`. Both lists of first names are read
 * by index for the colleagues, so they need at least as many names as there are colleagues.
 */
const WOMEN = 'Prisca Mariam Bérénice Nadège Estelle Solange Clarisse Aïcha Rachidath Flora'.split(' ');
const MEN = 'Arnaud Idrissou Landry Wilfried Romuald Fidèle Hervé Moussa Ghislain Yaovi'.split(' ');
const FAMILIES =
  'Adjovi Hounkpatin Gbaguidi Tossou Akplogan Sossa Kpadonou Dansou Hounsou Bio Sanni Orou Lawani Kiki'.split(' ');

/** Whom the development page shows its screens with. */
const SAMPLE = { index: 5, id: 2, names: ['Ayaba', 'Dossou'] } as const;

/**
 * Pairs the answers by position with the preferences from the third on. The first two, `userType`
 * and `genre`, are added by `addPassenger`, so exactly six answers are needed, in the order of
 * `PREFERENCES`.
 */
const habits = (...answers: ('ALWAYS' | 'DEPEND' | 'NEVER')[]) =>
  Object.fromEntries(PREFERENCES.slice(2).map((name, index) => [name, answers[index]!]));
/** What passengers say of themselves; some have told nothing. */
const TOLD = [
  {
    identity: { profession: 'Comptable', birthday: '03/09/1988' },
    preferences: habits('ALWAYS', 'ALWAYS', 'DEPEND', 'DEPEND', 'ALWAYS', 'ALWAYS'),
  },
  undefined,
  {
    identity: { profession: 'Libraire', apropos: 'J’aime le calme, surtout le matin.', birthday: '12/06/1991' },
    preferences: habits('DEPEND', 'NEVER', 'NEVER', 'NEVER', 'ALWAYS', 'DEPEND'),
  },
];

type Wheels = [name: string, model: string, colour: string, plate: string, type: VehicleClass];
const SEATS: Record<VehicleClass, number> = { ZEM: 2, TRICYCLE: 3, FLEX: 5, BASIC: 5, CONFORT: 5, VIP: 5, BUS: 18 };

/** The beginning of a day, as the insurance form sends it. */
const midnight = (at: number) => `${new Date(at).toISOString().slice(0, 10)}T00:00:00.000`;

const named = (firstname: string, lastname: string) => {
  const plain = `${firstname}.${lastname}`.normalize('NFD').replace(/[^\w.]/g, '');
  return { firstname, lastname, email: `${plain.toLowerCase()}@exemple.bj` };
};

/**
 * Fills `world` with accounts and vehicles and returns those that other seeds refer to. Drivers
 * come before passengers, and Koffi comes first because later accounts name him as their sponsor.
 */
export function seedPeople(world: World) {
  const { random } = world.core;
  const now = world.core.now();
  /** Even pictures show men, odd ones women. */
  let variant = 0;

  function addVehicle(owner: Account, [name, model, colour, plate, type]: Wheels): Vehicle {
    const form = {
      autoMotoName: name,
      autoMotoModel: model,
      autoMotoCouleur: colour,
      autoMotoImmatriculation: plate,
      autoMotoNumeroCarteGrise: `CG${random.between(100_000, 999_999)}`,
      autoMotoMotorisation: 'Essence',
      autoMotoAnneeMiseEnCirculation: String(random.between(2014, 2023)),
      aClimatisation: type === 'VIP' || type === 'CONFORT',
      nombreSieges: SEATS[type],
    };
    const picture = world.files.drawn(type === 'ZEM' ? 'moto' : 'car', random.between(0, 9));
    // The form has the fields that the app sends; class, verified mark and picture are passed
    // apart from it. The vehicle is only owned at this point, and driving it takes a separate
    // call.
    return world.vehicles.add(owner, form, { type, verified: true, pictures: [picture] });
  }

  /** A driver with everything filled in and validated. */
  function addDriver(phone: string, names: [string, string], wheels: Wheels, more: Partial<Account> = {}): Account {
    // Gisèle isn't in the list that names are drawn from, so she is named here. Anyone else
    // outside the list is treated as a man.
    const woman = WOMEN.includes(names[0]) || names[0] === 'Gisèle';
    // Skips one picture when its parity doesn't fit. Koffi takes 0 and leaves 1; Rodrigue, a man,
    // moves on to 2 and leaves 3, which is odd and suits Gisèle.
    if ((variant % 2 === 1) !== woman) variant++;
    const papers = { state: 'valide' as const, code: world.files.drawn('paper', variant) };
    const face = { state: 'valide' as const, code: world.files.drawn('face', variant) };
    const home = PLACES[variant % PLACES.length]!;
    const work = PLACES[0]!;
    // `more` is spread last, so it overrides the defaults, but it replaces whole fields: passing
    // `identity` or `photos` there would discard everything set under that key. Joining 12 days
    // before the history begins keeps the seeded past within the driver's membership.
    const made = world.accounts.add({
      role: 'driver',
      phone,
      password: PASSWORD,
      joined: now - (DAYS_OF_HISTORY + 12) * DAY,
      rating: 4,
      votes: random.between(40, 220),
      level: 'K-Qualifié',
      photos: { profil: face, cni: papers, permis: papers, assurance: papers },
      preferences: {
        userType: wheels[4] === 'ZEM' ? 'CONDUCTEUR' : 'TAXIMAN',
        genre: woman ? 'F' : 'M',
        enjoyMusicInCar: 'DEPEND',
        discussInCar: 'ALWAYS',
        smokeInCar: 'NEVER',
        eatInCar: 'DEPEND',
        acceptPeopleDisabilities: 'ALWAYS',
        tolerateStops: 'ALWAYS',
      },
      licence: {
        issueDate: '2014-06-12',
        startDate: '2014-06-12',
        permisCategorie: wheels[4] === 'ZEM' ? 'A1' : 'B',
        permisNumber: `BJ${random.between(200_000, 299_999)}`,
        deliveredPlace: 'Cotonou',
        assureur: 'Assurances du Golfe',
        typeAssurance: 'Tiers simple',
        assuredAt: midnight(now - 200 * DAY),
        assuranceEndAt: midnight(now + 165 * DAY),
      },
      identity: {
        ...named(...names),
        birthday: `17/04/19${random.between(80, 99)}`,
        genre: woman ? 'F' : 'M',
        profession: 'Conducteur',
        apropos: 'Ponctuel et prudent, je connais bien la ville.',
        // The profile asks for the town.
        adresse: TOWNS.cotonou.nom,
        latitude: home.lat,
        longitude: home.lng,
        workPlaceName: work.nom,
        latWorkPlace: work.lat,
        lngWorkPlace: work.lng,
        personneUrgence: random.pick(woman ? MEN : WOMEN),
        contactUrgence: '0163000001',
        indicatifContactTel: '+229',
      } satisfies Identity,
      ...more,
    });
    variant++;
    // The account must exist before its vehicle, because the vehicle is added to an owner.
    world.vehicles.drive(made, addVehicle(made, wheels).id);
    return made;
  }

  function addPassenger(_: unknown, index: number): Account {
    const woman = index % 2 === 1;
    // A name is drawn even for the sample passenger, who then doesn't use it, so that index takes
    // as many random draws as any other.
    const picked = named(random.pick(woman ? WOMEN : MEN), random.pick(FAMILIES));
    const isSample = index === SAMPLE.index;
    const identity = isSample ? named(...SAMPLE.names) : picked;
    const genre = woman ? 'F' : 'M';
    // Goes round the three entries: passengers 1, 4, 7 and so on have told nothing, while the
    // sample at index 5 gets the third entry, the bookseller.
    const told = TOLD[index % TOLD.length];
    return world.accounts.add({
      ...(isSample && { id: SAMPLE.id }),
      role: 'passenger',
      phone: `01620000${String(index + 1).padStart(2, '0')}`,
      identity: { ...identity, email: identity.email.replace('@', `${index}@`), genre, ...told?.identity },
      ...(told && { preferences: { userType: 'PASSAGER', genre, ...told.preferences } }),
      photos: { profil: { state: 'valide', code: world.files.drawn('face', index) } },
      joined: now - random.between(30, 900) * DAY,
      rating: random.between(3, 5),
      votes: random.between(2, 60),
    });
  }

  const koffi = addDriver('0161000001', ['Koffi', 'Dossou'], ['Bajaj', 'Boxer 125', 'Verte', 'BK 4821 RB', 'ZEM'], {
    kidway: 'ACTIF',
  });
  const identity = named('Afi', 'Mensah');
  // Afi bypasses `addDriver` because it would fill in everything; she has to start without papers,
  // preferences or a vehicle.
  world.accounts.add({ role: 'driver', phone: '0161000002', password: PASSWORD, identity, sponsor: koffi.id });
  const newcomer = { level: 'K-Débutant', rating: 0, votes: 0, joined: now - 9 * DAY, sponsor: koffi.id };
  const moto: Wheels = ['Haojue', 'HJ 125', 'Bleue', 'BM 1177 RB', 'ZEM'];
  addDriver('0161000003', ['Rodrigue', 'Tossou'], moto, newcomer).photos.cni.state = 'rejetee';
  const gisele = addDriver(
    '0161000004',
    ['Gisèle', 'Amoussou'],
    ['Toyota', 'Corolla', 'Rouge', 'BL 3305 RB', 'CONFORT'],
  );
  // These two are owned but not driven, since `drive` isn't called for them; Gisèle stays on the
  // Corolla.
  addVehicle(gisele, ['Hyundai', 'Tucson', 'Grise', 'BN 7410 RB', 'CONFORT']);
  addVehicle(gisele, ['Bajaj', 'Boxer 150', 'Orange', 'BN 2096 RB', 'ZEM']);
  addDriver('0161000005', ['Sènan', 'Agossou'], ['Toyota', 'Prado', 'Noire', 'BP 0052 RB', 'VIP'], {
    subscribed: true,
    level: 'K-Ambassadeur',
    rating: 5,
  });

  // Colleagues on the map.
  const classes: VehicleClass[] = ['ZEM', 'ZEM', 'ZEM', 'TRICYCLE', 'BASIC', 'CONFORT', 'ZEM', 'VIP', 'ZEM'];
  classes.forEach((type, index) => {
    // Steps of seven spread the colleagues over the places instead of taking neighbours from the
    // list. The shift of at most 0.004 degrees, roughly 440 metres of latitude, keeps them from
    // standing exactly on a place.
    const near = PLACES[(index * 7 + 1) % PLACES.length]!;
    const shift = () => random.between(-40, 40) / 10_000;
    const position = { lat: near.lat + shift(), lng: near.lng + shift(), heading: random.between(0, 359), at: now };
    // Even indexes are men and odd ones women, so index 0 is Arnaud Adjovi and index 1 Mariam
    // Hounkpatin.
    const names: [string, string] = [(index % 2 ? WOMEN : MEN)[index]!, FAMILIES[index]!];
    const wheels: Wheels = [type === 'ZEM' ? 'Bajaj' : 'Toyota', 'Standard', 'Jaune', `BQ 11${10 + index} RB`, type];
    // The index fills the last digit of a ten-digit number, so this pattern holds for ten
    // colleagues at most.
    addDriver(`016400000${index}`, names, wheels, { played: true, online: true, position });
  });

  return { koffi, gisele, passengers: Array.from({ length: 24 }, addPassenger) };
}
