// How fast ride records are read, beside what valibot needs for the same fields.
import * as v from 'valibot';
import { Stamp } from '../../src/lib/stamp';
import { AutoMoto, DriverPosition, User } from '../../src/records/account';
import type { RecordType } from '../../src/records/codec';
import { DemandeCourse, LieuVokalo, PauseDetails } from '../../src/records/ride';

const text = v.string();
const flag = v.boolean();
const real = v.number();
const whole = v.pipe(v.number(), v.transform(Math.trunc));
const date = v.pipe(
  v.string(),
  v.transform(written => Stamp.parse(written)),
);
const now = () => Stamp.local();
const fields = (schema: v.GenericSchema<any, any>, names: string, absent?: unknown) =>
  Object.fromEntries(names.split(' ').map(name => [name, v.nullish(schema, absent)]));

const vehicle = v.object({
  ...fields(whole, 'id nombreSieges idSecond'),
  ...fields(text, 'autoMotoPictureCode autoMotoName autoMotoImmatriculation autoMotoModel autoMotoCategorie'),
  ...fields(text, 'autoMotoCouleur autoMotoNumeroCarteGrise autoMotoMotorisation autoMotoAnneeMiseEnCirculation'),
  ...fields(text, 'picture'),
  ...fields(text, 'type', ''),
  ...fields(flag, 'aClimatisation'),
  ...fields(flag, 'autoMotoVerified isVTC', false),
  ...fields(v.any(), 'location'),
  ...fields(v.array(text), 'vehiculePicture', () => []),
});
const position = v.object({
  ...fields(whole, 'id'),
  ...fields(text, 'lieu', ''),
  ...fields(real, 'longitude latitude', 0),
  ...fields(date, 'updatedAt createdAt', now),
  ...fields(v.any(), 'headingAccuracy', 0),
  ...fields(
    v.lazy((): v.GenericSchema => user),
    'conducteur',
  ),
  ...fields(vehicle, 'vehicule'),
});
const user = v.object({
  ...fields(whole, 'id rating nombreVote levelRate personne'),
  ...fields(flag, 'active isAdmin zentaxi'),
  ...fields(flag, 'emailVerified telephoneVerified autoMotoVerified cniVerified permisVerified', false),
  ...fields(flag, 'assuranceVerified pictureVerified userValidated deleteByUser', false),
  ...fields(real, 'longitude latitude lngWorkPlace latWorkPlace', 0),
  ...fields(text, 'userAvatarExt userCniExt uid ville boitePostal profileImage taxi_type', ''),
  ...fields(text, 'username userType userAvatarCode userCniCode dateCreation level zentaxi_abonnement tokenSalt'),
  ...fields(text, 'lastname firstname email tel adresse workPlaceName pays birthday genre profile profession apropos'),
  ...fields(text, 'permisSrc permisCategorie permisAnnee permisNumuero assureur typeAssurance assuredAt'),
  ...fields(text, 'assuranceEndAt assuranceSrc personneUrgence contactUrgence indicatifTel indicatifContactTel'),
  ...fields(position, 'position'),
});
const pause = v.object({ ...fields(date, 'start end', now), ...fields(whole, 'montant', 0) });
const point = v.object(fields(real, 'head lat lng'));
const ride = v.object({
  ...fields(whole, 'id assurance'),
  ...fields(whole, 'nbrePlace vues prixEstime prixFinal prixPromo reduction prixConducteur prix_attente', 0),
  ...fields(whole, 'temps_pauses cout_pause duree_course duree_attente montant_peages', 0),
  ...fields(real, 'commission tva'),
  ...fields(real, 'departLng departLat arriveeLng arriveeLat distance distanceIncitation', 0),
  ...fields(flag, 'pauseRequested paiementLiquid planifier pour_autrui', false),
  ...fields(text, 'dateHeureDepart dateHeureArrivee dateCreation dateAnnulation tel indicatifTel relancerLe'),
  ...fields(text, 'lieuDepart lieuArrive moyenTransport statut', ''),
  ...fields(text, 'typeCourse', 'NORMAL'),
  ...fields(date, 'debutAttente heure_depart_choisie'),
  ...fields(user, 'passager conducteur'),
  ...fields(vehicle, 'vehicule'),
  ...fields(position, 'position'),
  ...fields(v.array(pause), 'pauses', () => []),
  ...fields(v.array(point), 'ligne', () => []),
});

const sample = {
  id: 48_210,
  passager: {
    id: 913,
    username: 'aicha.d',
    active: true,
    userType: 'PASSAGER',
    emailVerified: true,
    telephoneVerified: true,
    pictureVerified: true,
    rating: 5,
    nombreVote: 12,
    dateCreation: '2023-11-04T09:12:44.000Z',
    lastname: 'Dossou',
    firstname: 'Aïcha',
    ville: 'Cotonou',
    profile: 'https://example.org/photos/913.png',
    indicatifTel: '229',
    position: null,
  },
  conducteur: { id: 77, lastname: 'Houngbédji', firstname: 'Rodrigue', userValidated: true, taxi_type: 'ZEM' },
  debutAttente: '2024-05-02T07:41:10.000Z',
  dateHeureDepart: '2024-05-02T07:44:31.000Z',
  dateHeureArrivee: null,
  lieuDepart: 'Carrefour Vêdoko, Cotonou',
  departLng: 2.3912,
  departLat: 6.3789,
  lieuArrive: 'Marché Dantokpa, Cotonou',
  arriveeLng: 2.4331,
  arriveeLat: 6.3722,
  nbrePlace: 1,
  distance: 6.42,
  moyenTransport: 'ZEM',
  statut: 'ENCOURS',
  dateCreation: '2024-05-02T07:32:08.000Z',
  dateAnnulation: null,
  vues: 3,
  prixEstime: 650,
  prixFinal: 700,
  commission: 105,
  tva: 18.9,
  assurance: 25,
  vehicule: { id: 31, autoMotoName: 'Bajaj', autoMotoImmatriculation: 'AZ 4821 RB', type: 'ZEM', vehiculePicture: [] },
  prixPromo: 0,
  reduction: 0,
  prixConducteur: 595,
  pauseRequested: false,
  pauses: [{ start: '2024-05-02T07:50:00.000Z', end: '2024-05-02T07:53:20.000Z', montant: 50 }],
  distanceIncitation: 1.2,
  paiementLiquid: true,
  planifier: false,
  heure_depart_choisie: null,
  ligne: [],
  pour_autrui: false,
  prix_attente: 0,
  position: null,
  temps_pauses: 200,
  cout_pause: 50,
  duree_course: 940,
  duree_attente: 120,
  typeCourse: 'NORMAL',
  montant_peages: 0,
  relancerLe: null,
};

const time = (read: () => void) => {
  const start = performance.now();
  read();
  return performance.now() - start;
};

export async function bench(): Promise<{ name: string; ratio: number; goal: number; detail: string }[]> {
  const pairs: [RecordType<any>, { entries: object }][] = [
    [DemandeCourse, ride],
    [User, user],
    [DriverPosition, position],
    [AutoMoto, vehicle],
    [PauseDetails, pause],
    [LieuVokalo, point],
  ];
  for (const [record, schema] of pairs)
    if (Object.keys(schema.entries).toSorted().join() !== record.keys.toSorted().join())
      throw new Error(`The fields compared for ${record.name} are not those of the record`);

  const written = JSON.stringify(sample);
  const rides = Array.from({ length: 10_000 }, (_, id) => ({ ...JSON.parse(written), id }));
  let ours = Infinity;
  let theirs = Infinity;
  for (let round = 0; round < 5; round++) {
    ours = Math.min(
      ours,
      time(() => rides.map(DemandeCourse.fromJson)),
    );
    theirs = Math.min(
      theirs,
      time(() => rides.map(json => v.parse(ride, json))),
    );
  }
  const detail = `${rides.length} rides of ${written.length} bytes: ${ours.toFixed(0)} ms, valibot ${theirs.toFixed(0)} ms`;
  return [{ name: 'Reading ride records', ratio: ours / theirs, goal: 1, detail }];
}
