// The vehicles of drivers and owners, and which one each of them drives.
import type { Account, PhotoKind, PhotoState } from './world';
import { refuse } from '../core';
import type { JsonObject } from '../core';
import type { VehicleClass } from '../../../src/lib/vehicles';
import type { World } from '../world';

/**
 * A vehicle as it is kept. Clients get it through `record`, which leaves out the owner and
 * reshapes pictures, verification and offer.
 */
export interface Vehicle {
  id: number;
  owner: number;
  autoMotoName: string;
  autoMotoImmatriculation: string;
  autoMotoModel: string;
  autoMotoCouleur: string;
  autoMotoNumeroCarteGrise: string;
  autoMotoMotorisation: string;
  autoMotoAnneeMiseEnCirculation: string;
  aClimatisation: boolean;
  nombreSieges: number;
  type: VehicleClass;
  verified: boolean;
  /**
   * Codes of kept files; the first one stands for the vehicle in `drive` and `record`.
   */
  pictures: string[];
  /** While it is for rent. */
  offer?: RentalOffer;
}
interface RentalOffer {
  /** Clients see it; before that the platform looks at it. */
  published: boolean;
  daily: number;
  dailyOut: number;
  gearbox: 'AUTO' | 'MANUELLE';
  insurer: string;
  insuranceNumber: string;
  withDriver: boolean;
  town: string;
}
const TEXTS = [
  'autoMotoName',
  'autoMotoImmatriculation',
  'autoMotoModel',
  'autoMotoCouleur',
  'autoMotoNumeroCarteGrise',
  'autoMotoMotorisation',
  'autoMotoAnneeMiseEnCirculation',
] as const;

/**
 * Spaces, dashes and case do not tell plates apart: "zz 0001-rb" gives "ZZ0001RB".
 */
const plain = (plate: unknown) => String(plate).replace(/\W/g, '').toUpperCase();
/**
 * Cooling counts only above three seats: 4 cooled seats give CONFORT, 2 cooled seats still give
 * ZEM.
 */
const classOf = (seats: number, cooled: boolean): VehicleClass => {
  if (seats <= 2) return 'ZEM';
  if (seats === 3) return 'TRICYCLE';
  return cooled ? 'CONFORT' : 'BASIC';
};

export function createVehicles({ core, files, accounts }: World) {
  const vehicles = new Map<number, Vehicle>();
  const driven = new Map<number, number>();

  const vehiclesOf = (owner: Account) => [...vehicles.values()].filter(vehicle => vehicle.owner === owner.id);
  // 0 stands for a driver who has chosen nothing; `core.nextId` counts up from 10,001 and so does
  // not give it out.
  const drivenBy = (driver: Account) => vehicles.get(driven.get(driver.id) ?? 0);
  // Someone else's vehicle gets the same 404 as a missing one, so the reply does not tell the two
  // apart.
  const ownVehicle = (owner: Account, id: unknown): Vehicle => {
    const vehicle = vehicles.get(Number(id));
    return vehicle?.owner === owner.id ? vehicle : refuse(404, 'Véhicule introuvable.');
  };

  // Falls back to `old` for a key that is missing or null, so an update may send only what
  // changes; an empty text does replace the old one. Nothing is written here, so a refused plate
  // leaves the vehicle as it was.
  function read(form: JsonObject, old?: Vehicle) {
    const texts = Object.fromEntries(TEXTS.map(key => [key, String(form[key] ?? old?.[key] ?? '').trim()]));
    const seats = Number(form.nombreSieges ?? old?.nombreSieges ?? 0);
    const cooled = Boolean(form.aClimatisation ?? old?.aClimatisation);
    const plate = plain(texts.autoMotoImmatriculation);
    // Vehicles without a plate do not clash with one another. Comparing with `old` by identity
    // lets a vehicle keep its own plate in an update.
    if (
      plate &&
      [...vehicles.values()].some(other => other !== old && plain(other.autoMotoImmatriculation) === plate)
    ) {
      refuse(409, 'Cette immatriculation est déjà enregistrée.');
    }
    // The class is worked out anew only when seats or cooling change, so a class set through
    // `more` in `add` outlives a change of colour.
    return {
      ...(texts as Pick<Vehicle, (typeof TEXTS)[number]>),
      aClimatisation: cooled,
      nombreSieges: seats,
      type: old && old.nombreSieges === seats && old.aClimatisation === cooled ? old.type : classOf(seats, cooled),
    };
  }

  return {
    all: vehicles,
    of: vehiclesOf,
    drivenBy,
    own: ownVehicle,
    add: (owner: Account, form: JsonObject, more: Partial<Vehicle> = {}): Vehicle => {
      // `more` comes last and wins over the form and the defaults, even over the class that `read`
      // has derived.
      const vehicle = { id: core.nextId(), owner: owner.id, verified: false, pictures: [], ...read(form), ...more };
      vehicles.set(vehicle.id, vehicle);
      return vehicle;
    },
    // Changes the object in place, so its holders see the new values; `read` returns no
    // `verified`, `pictures` or `offer`, which therefore stay.
    update: (vehicle: Vehicle, form: JsonObject) => Object.assign(vehicle, read(form, vehicle)),
    drive: (driver: Account, id: unknown) => {
      const vehicle = ownVehicle(driver, id);
      driven.set(driver.id, vehicle.id);
      // The account's vehicle photo is that of the vehicle that it works with.
      const code = vehicle.pictures[0];
      const state = !code ? 'inexistant' : vehicle.verified ? 'valide' : 'attente_validation';
      driver.photos.automoto = code ? { state, code } : { state };
    },
    /** The platform's reviewer looks at a photo; that of the vehicle stands for the vehicle itself. */
    reviewPhoto: (user: number, kind: PhotoKind, state: PhotoState) => {
      const owner = accounts.get(user);
      owner.photos[kind] = { ...owner.photos[kind], state };
      const vehicle = drivenBy(owner);
      // Applies to the vehicle driven at this moment; a state other than `valide` takes its
      // verification away again.
      if (kind === 'automoto' && vehicle) vehicle.verified = state === 'valide';
    },
    isComplete: (driver: Account) => {
      const vehicle = drivenBy(driver);
      // `read` gives 0 seats when the form names none, which counts as incomplete here.
      return vehicle !== undefined && vehicle.nombreSieges > 0 && TEXTS.every(key => vehicle[key]);
    },
    record: (vehicle: Vehicle): JsonObject => {
      const { owner, verified, pictures, offer, ...told } = vehicle;
      const addresses = pictures.map(files.address) as string[];
      // Removing an account leaves this map alone, so the owner may be gone; `isVTC` is then
      // false.
      const user = accounts.all.get(owner);
      return {
        ...told,
        autoMotoCategorie: told.type,
        autoMotoPictureCode: pictures[0] ?? null,
        picture: addresses[0] ?? null,
        vehiculePicture: addresses,
        location: offer
          ? {
              isVisible: offer.published,
              prixJournalier: offer.daily,
              prixJournalierHorsVille: offer.dailyOut,
              lieu: offer.town,
            }
          : null,
        autoMotoVerified: verified,
        idSecond: null,
        isVTC: user !== undefined && driven.get(owner) === vehicle.id,
      };
    },
  };
}
