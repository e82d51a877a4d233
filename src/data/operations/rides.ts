// The back-end calls around rides: offers, the ride in progress, street pickups, positions, statistics and rewards.
import { User } from '../../records/account';
import { flag, required, text, whole } from '../../records/codec';
import type { JsonObject } from '../../records/codec';
import { AnnulationPenalite, DemandeCourse, FactureVtc, LieuZone, RadarModel } from '../../records/ride';
import {
  HistoriqueLotGamification,
  LotGamification,
  ObjectifResponse,
  StatisticsDay,
  StatistiqueMonthVtc,
} from '../../records/statistics';
import { positionUpdate } from '../background';
import {
  done,
  form,
  get,
  json,
  many,
  members,
  one,
  optional,
  optionalNumber,
  post,
  put,
  raw,
  wholeNumber,
  within,
} from '../operation';

interface Ride {
  courseId: number;
}

export const rides = {
  // Offers and planned rides
  // An offer does not stand for long: there must be time for another try.
  acceptOrRejetDemandeCourse: within(5000, put('/action-course', json<Ride & { accepted: boolean }>(), done)),
  checkCourseDriveAvail: within(
    8000,
    get('/status-demande-course?conducteur={conducteur}&course={course}', members({ pending: flag() })),
  ),
  checkIfConducteurReply: get('/status/conducteurproche?courseId={courseId}', members({ statut: text() })),
  getCoursesscheduler: get('/zuri/courses-incomming', many(DemandeCourse)),
  allerCoursePlanifier: put('/aller-course-planifier', json<Ride>(), done),

  // The ride in progress
  getCurrentCourse: get('/conducteur/course-encours?conducteur={conducteur}', optional(DemandeCourse)),
  getDemandeCourse: within(8000, get('/one-course?courseId={courseId}', one(DemandeCourse))),
  arriverPointDepart: put('/debut-attente', json<Ride>(), done),
  demarrerCourse: put('/demarrer-course', json<Ride>(), done),
  demarrerCourseHorraire: post('/taxi-horraire/demarrer-course', json<Ride>(), done),
  addPauseRequest: put('/driver/marquer-pause', json<Ride>(), done),
  actionOnPauseRequest: post('/action-on-pause-request', json<Ride & { accepted: boolean }>(), done),
  endPause: post('/end-pause', json<Ride>(), done),
  terminerCourser: put('/terminer-course', json<Ride & { onWallet: true }>(), one(DemandeCourse)),
  terminerCourseHorraire: post('/taxi-horraire/terminer-course', json<Ride & { onWallet: true }>(), one(DemandeCourse)),
  CancelCourse: put('/driver/annuler-course', json<Ride & { motifAnnulation: string }>(), done),
  getAnnulationPenalite: get('/get-if-penalite', one(AnnulationPenalite)),

  // Street pickups; places are written by the writer of `Lieu`
  createPickup: post(
    '/initiate-course/without-demande',
    json<{
      lieuDepart: JsonObject;
      lieuArrive: JsonObject | null;
      indicatifTel: string;
      tel: string;
      type: string;
      codeParrain: string;
    }>(),
    one(DemandeCourse),
  ),
  pickPauseInitiate: post('/pick/pause-initiate', json<Ride>(), done),
  pickEndPause: post('/pick/end-pause', json<Ride>(), done),
  finishPickup: put('/finish-course/without-demande', json<Ride & { lieuArrive: JsonObject }>(), one(DemandeCourse)),

  // Invoices and history
  getFactureVtc: get('/facturation-course?courseId={courseId}', one(FactureVtc)),
  sendFacture: post('/send-bill', form, done),
  sendPickupFacture: post('/send-bill-course', form, done),
  historiqueCourseByDate: get('/historique-course/c/by-date?date={date}', many(DemandeCourse)),

  // Being online, and what is around
  eligibleVtc: get('/eligible-vtc', members({ Done: required(flag()), date: text() })),
  haveAbonnementValide: get('/have-abonnement-valide', members({ abonnement_actif: flag(false) })),
  checkIfOnline: get('/check-if-online', members({ online: required(flag()), rayon: whole(), kidway: text() })),
  changeOnlineStatus: put('/change-online-status', json<{ online: boolean }>(), done),
  bornesDistancesVtc: get('/bornes-distances-vtc', members({ minimum: required(whole()), maximum: required(whole()) })),
  updateRayon: put('/zuri/update-rayon', json<{ rayon: number }>(), done),
  updatePosition: positionUpdate,
  getZentaxiCollegues: get('/zentaxi-collegues', many(User)),
  zonesCourses: get('/zones-courses', many(LieuZone)),
  getListRadar: get('/find_arround', many(RadarModel)),
  reportRadar: post('/report-radar', json<{ latitude: number; longitude: number; type: 'mobile' }>(), done),

  getStatisticsDay: get('/statistics-day/courses', one(StatisticsDay)),
  statistiqueMonthVtc: get('/statistics-month/courses?annee={annee}', many(StatistiqueMonthVtc)),
  vtcTotalCourse: get('/vtc-total-course', optionalNumber),
  vtcTotalDistance: get('/vtc-total-distance', raw),
  getCarbon: get('/vtc-number-co', raw),
  countGain: get('/vtc-tgain', wholeNumber),
  sommeTotalePercue: get('/vtc-tpercu', raw),

  // Objectives and rewards; pages count from 1
  getObjectifDay: get('/bonus-day?date={date}', one(ObjectifResponse)),
  totalBonusWeek: get('/total-bonus-week', raw),
  getLotGamification: get('/recompense-point/liste?page={page}&limit=20', many(LotGamification)),
  getHistoriqueForLotGamification: get(
    '/historique/point-echanges?page={page}&limit=20',
    many(HistoriqueLotGamification),
  ),
  echangerPointLot: put('/echanger-point-lot', json<{ lotId: number }>(), done),
};
