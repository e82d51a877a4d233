// What the development page gives to the screens that need something, and who signs in there.
import { People } from '../../features/trips/manage/People';
import { nav } from '../../flow/navigator';
import type { Needs, ScreenName } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { researchProvider } from '../../holders/ResearchProvider';
import { AutoMoto } from '../../records/account';
import { OfferData } from '../../records/offer';
import { OwnerReservation } from '../../records/rental';
import { DemandeCourse } from '../../records/ride';
import { DriverTravel } from '../../records/school';
import { AeroportTravel } from '../../records/shuttle';
import { UserDetailsObject } from '../../records/statistics';
import { Conducteur, Lieu, Travel } from '../../records/trip';

/** The simulator's driver, who exists nowhere else. */
export const demoDriver = { username: '0161000001', indicatifTel: '229', password: 'demo1234' };

const depart = { nom: 'Place de l’Étoile Rouge, Cotonou', latitude: 6.3725, longitude: 2.4163 };
const ride = {
  id: 1,
  statut: 'ACCEPTEE',
  moyenTransport: 'ZEM',
  lieuDepart: depart.nom,
  departLat: depart.latitude,
  departLng: depart.longitude,
  lieuArrive: 'Marché Dantokpa, Cotonou',
  arriveeLat: 6.3736,
  arriveeLng: 2.4356,
  distance: 3.4,
  prixEstime: 700,
  prixFinal: 700,
  prixConducteur: 600,
  paiementLiquid: true,
};
const finished = { statut: 'TERMINEE', conducteur: { id: 1 }, indicatifTel: '229', tel: '0162000000' };
const passager = { id: 2, firstname: 'Ayaba', lastname: 'Dossou', tel: '0161000102', indicatifTel: '229', rating: 4 };

const picture =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 412 820" width="824" height="1640"><path fill="#e5f4eb" d="M0 0h412v820H0z"/></svg>';

const call = {
  callerId: '2',
  callerName: 'Ayaba',
  callName: 'Ayaba',
  receiverId: '1',
  channelId: 'sample',
  token: 'sample',
  timestamp: '2026-03-01T08:00:00.000',
};
const child = { id: 201, firstname: 'Merveille', lastname: 'Kiki' };
const [home, school] = [
  { nom: depart.nom, lat: depart.latitude, lng: depart.longitude },
  { nom: 'Place des Martyrs, Cotonou', lat: 6.3536, lng: 2.3995 },
];

// The simulator knows it.
const trip = Travel.fromJson({
  id: 201,
  idConducteur: 10_001,
  conducteur: { id: 10_001, userValidated: true, rating: 4, personne: { firstname: 'Koffi', lastname: 'Dossou' } },
  lieuDepart: { nom: 'Cotonou, Littoral', latitude: 6.3654, longitude: 2.4183 },
  pointDeRencontre: depart,
  lieuArrivee: { nom: 'Porto-Novo, Ouémé', latitude: 6.4969, longitude: 2.6289 },
  pointDeDescentePrevu: { nom: 'Grand Marché, Porto-Novo', latitude: 6.4969, longitude: 2.6289 },
  dateHeureDepart: '2099-03-11T15:00:00.000',
  dateHeureArrive: '2099-03-11T15:52:00.000',
  nombrePlace: 3,
  modeReservation: 'MANUEL',
  tailleBagageAutorise: 'Moyen',
  flexibilite: 10,
  infosSup: 'Départ à l’heure, un petit sac par personne.',
  prixPublie: 700,
  distance: 36,
  passagers: ['PASSIF', 'ACCEPTE', 'ACTIF'].map((statut, id) => ({ id, idClient: passager.id, statut })),
});
/** The simulator's driver has this one. */
const auto = AutoMoto.fromJson({
  id: 1,
  autoMotoName: 'Bajaj',
  autoMotoModel: 'Boxer 150',
  autoMotoMotorisation: 'Essence',
  autoMotoImmatriculation: 'BR 1234 RB',
});

const endedTrip = {
  idTrajet: 1,
  depart: depart.nom,
  arrivee: 'Gare routière de Bohicon, Bohicon',
  heureDepart: new Date(2026, 2, 5, 22, 30),
  heureArrivee: new Date(2026, 2, 6, 0, 45),
  idConducteur: 2,
  nomConducteur: 'Ayaba',
  passagers: [
    { passager: 2, username: 'Ayaba' },
    { passager: 3, username: 'Jean-Baptiste Hounkpatin' },
  ],
};
const endedRental = {
  isAgence: true,
  idProprietaire: 2,
  idReservation: 1,
  agenceName: 'Atlantique Location',
  dateLocation: '2026-03-05T08:00:00.000',
};

type Needy = { [N in ScreenName]: object extends Needs<N> ? never : N }[ScreenName];

export const samples: { [N in Needy]: Needs<N> } = {
  ComponentPage: { name: 'PhoneField' },
  ResetPasswordStepsPage: { mode: 'WhatsApp', telephone: '0161000001', indicatif: '+229' },
  GuidePage: { guide: 'RegisterHow' },
  CreditWallet: { idWallet: 1 },
  CreditWalletSuccess: { amount: 1000 },
  Fedapay: { url: new URL('/simulator/payments/card', location.href).href },
  HomePage: { start: 'INSIDE' },
  ShowCourseAppLaunch: OfferData.fromJson({
    docId: 'sample',
    courseId: ride.id,
    courseInfo: { ...ride, statut: 'ATTENTE', passager },
    nameDepart: ride.lieuDepart,
    latDepart: ride.departLat,
    lngDepart: ride.departLng,
    nameArrivee: ride.lieuArrive,
    latArrivee: ride.arriveeLat,
    lngArrivee: ride.arriveeLng,
    distanceHLP: 0.8,
    montantHLP: 50,
  }),
  DetailsCourses: { travelRequest: DemandeCourse.fromJson({ ...ride, passager }), back: true },
  PickupDetails: { travelRequest: DemandeCourse.fromJson({ ...ride, ...finished, id: 103 }), fromHistory: false },
  // The simulator knows these two.
  FactureDetails: { courseId: 101, courseData: DemandeCourse.fromJson({ ...ride, ...finished, passager }) },
  ClickCollect: { course: DemandeCourse.fromJson({ ...ride, statut: 'ENCOURS' }), depart: Lieu.fromJson(depart) },
  NotificationItem: {
    message: {
      id: 'sample',
      receiver: 1,
      date: new Date(Date.now()),
      seen: true,
      type: 'system_notification',
      text: 'Pluie annoncée cet <b>après-midi</b> : roulez prudemment.',
    },
  },
  TrajetNoteConducteur: { data: endedTrip, notification: 'sample' },
  TrajetNotePassager: { data: endedTrip, notification: 'sample' },
  // The simulator knows it.
  FeedbackDetails: { ticket: 201 },
  TrajetNoteLocation: { data: endedRental, notification: 'sample' },
  VoiceCallScreen: { call },
  VoiceCallerScreen: { call },
  InboxItem: { chat: 'sample', person: 2 },
  // The simulator knows her.
  UserDetails: {
    conducteur: Conducteur.fromJson({
      id: passager.id,
      profile: '/files/914fce545a8afd0dff609fc7ce4d3313',
      pictureVerified: true,
      personne: { firstname: passager.firstname, lastname: passager.lastname },
    }),
    hideContact: false,
  },
  ForceUpdateProfilIdentity: {
    userDetails: UserDetailsObject.fromJson({ id: 1, personne: { firstname: 'Koffi', lastname: 'Mensah' } }),
  },
  ImageDisplayer: { displayType: 'PROFIL', verified: false },
  EditAutoMoto: { auto },
  LocationReservationDetails: {
    day: '2099-03-11',
    reservation: OwnerReservation.fromJson({
      id: 1,
      idClient: passager.id,
      estPayer: true,
      fraisReservation: 50_000,
      dateDepart: '2099-03-11T08:00:00.000Z',
      dateRetour: '2099-03-13T18:00:00.000Z',
      vehicule: {
        id: 1,
        marque: 'Hyundai',
        model: 'Tucson',
        motorisation: 'Essence',
        anneeMiseEnCirculation: '2019',
        climatisation: true,
        compagnieAssurance: 'Assurances du Golfe',
        nombreSieges: 5,
        boite: 'AUTO',
        lieu: depart,
        vehiculePicture: ['/auto_moto/get_picture', '/me/avatar'],
      },
    }),
  },
  SetCarInLocationOtherForm: { auto },
  ImageLocationDisplayer: { vehicle: 1, isValidated: false },
  PhotoViewer: { address: '/me/avatar' },
  PhotoCropper: { photo: new Blob([picture], { type: 'image/svg+xml' }) },
  TrajetDetails: { count: 12 },
  TrajetPassengerDisplayer: { passagers: trip.passagers, people: new People(new Page('Trajets', {}), trip.id ?? 0) },
  EditTravel: { id: trip.id ?? 0, conducteur: 10_001 },
  ShowRide: { travel: trip },
  CountdownPage: { end: page => nav.close(page), close: page => nav.close(page) },
  SupportTicket: { picture: new Blob([picture], { type: 'image/svg+xml' }) },
  // The simulator knows these three.
  DriverTrajetDetails: {
    trip: DriverTravel.fromJson({
      id: 201,
      statut: 'ENCOURS',
      date_depart: '2026-03-11T00:00:00.000Z',
      heure_depart: '07:30',
      prix_total_conducteur: 600,
      enfant_etapes: [{ ...child, depart: home, arrivee: school }],
      reservation: [
        {
          nature: 'MATIN/ALLER',
          prix_conducteur: 600,
          parent: passager,
          enfants: [{ enfant: { ...child, home: home.nom, schoolAdresse: school.nom } }],
        },
      ],
    }),
  },
  KidDetails: { child: child.id },
  DetailsCourseNavette: {
    travelRequest: AeroportTravel.fromJson({
      id: 201,
      statut: 'ATTRIBUEE',
      moyenTransport: 'ZEM',
      nbrSieges: 1,
      prix_conducteur: 600,
      lieuDepart: home,
      lieuArrive: { nom: 'Aéroport de Cotonou', lat: 6.3573, lng: 2.3844 },
    }),
  },
};

/** What a screen finds in a holder must stand there first. */
export const prepare: { [N in ScreenName]?: () => void } = {
  TrajetDetails: () => researchProvider.setSelectedTravel(trip),
};
