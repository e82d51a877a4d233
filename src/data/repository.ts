// The one way in which screens, holders and services reach the back end and what the phone keeps of the session.
import type { Stamp } from '../lib/stamp';
import type { DemandeCourse } from '../records/ride';
import { markUserAsInternet } from './background';
import { client, operations } from './client';
import { HttpFailure, request } from './http';
import { raw } from './operation';
import { intervals } from './store/intervals';
import { remembered } from './store/remembered';
import { getUser, refreshRecord, updateUser } from './refresh';
import { getTransportWay, getTransportWayString } from './transport-ways';

// Every call is offered as it is, but for these.
const {
  getUserData,
  getPermisData,
  validateParrainCode,
  getDemandeCourse,
  createPickup,
  finishPickup,
  demarrerCourse,
  demarrerCourseHorraire,
  terminerCourser,
  terminerCourseHorraire,
  getCarbon,
  countGain,
  getTrajetsAvenir,
  seeTrajet,
  getAlerts,
  findOneVehicule,
  getWallet,
  getTransactionByDate,
  checkAvis,
  getAvisEmis,
  getAvisRecu,
  ...calls
} = client;

/** Asks for something of the signed-in driver; there is none of it when nobody is signed in. */
const ofDriver =
  <T>(ask: (driver: { id: number }) => Promise<T[]>) =>
  async (): Promise<T[]> => {
    const id = (await remembered.fetchUser())?.id;
    return id === undefined ? [] : ask({ id });
  };

/** An answer without its ride is none: it would empty the ride on the driver's screen. */
async function named(answer: Promise<DemandeCourse>, courseId?: number): Promise<DemandeCourse> {
  const ride = await answer;
  if (ride.id === undefined || ride.id !== (courseId ?? ride.id)) throw new HttpFailure('An answer without its ride');
  return ride;
}

export const repository = {
  ...calls,
  ...remembered,
  ...intervals,
  getTransportWay,
  getTransportWayString,
  markUserAsInternet,
  /** What a call answers, as the platform has written it: a record that the app cannot read is there all the same. */
  asWritten: (name: keyof typeof operations, values: Record<string, any> = {}): Promise<any> =>
    request({ ...operations[name], result: raw }, [values]),

  getUser,
  refreshUserData: getUserData,
  updateUser,
  fetchAutoMoto: (failed?: (error: unknown) => void) =>
    refreshRecord(calls.getUserAuto, remembered.saveUserAuto, failed),
  fetchPrefs: (failed?: (error: unknown) => void) =>
    refreshRecord(calls.getUserPreferences, remembered.saveUserPrefs, failed),
  retrievePermis: (failed?: (error: unknown) => void) =>
    refreshRecord(getPermisData, remembered.saveUserPermis, failed),
  checkParrainCode: validateParrainCode,

  getDemandeCourse: (ride: { courseId: number }) => named(getDemandeCourse(ride), ride.courseId),
  createPickup: (form: Parameters<typeof createPickup>[0]) => named(createPickup(form)),
  finishPickup: (end: Parameters<typeof finishPickup>[0]) => named(finishPickup(end), end.courseId),
  demarrerCourse: (courseId: number, hourly: boolean) =>
    hourly ? demarrerCourseHorraire({ courseId }) : demarrerCourse({ courseId }),
  terminerCourser: (courseId: number, hourly: boolean) =>
    named((hourly ? terminerCourseHorraire : terminerCourser)({ courseId, onWallet: true }), courseId),
  fetchCarbon: getCarbon,
  fetchGains: countGain,

  fetchTrajetsAvenir: getTrajetsAvenir,
  watchTrajet: seeTrajet,
  fetchAlerts: getAlerts,

  getOneVehicule: (id: number, dateHeureDepart: Stamp, dateHeureRetour: Stamp) =>
    findOneVehicule({ id, dateHeureDepart: dateHeureDepart.toIso(), dateHeureRetour: dateHeureRetour.toIso() }),

  getUserWallet: getWallet,
  /** The day's transfers that are bank transfers. */
  async getVirementsByDate(date: string) {
    const { virementsTraites } = await getTransactionByDate({ date });
    return virementsTraites.filter(({ typeVirement }) => typeVirement === 'VIREMENT');
  },

  checkAvisPosted: checkAvis,
  getAvisEmis: ofDriver(getAvisEmis),
  getAvisRecus: ofDriver(getAvisRecu),
  getUserAvisRecus: getAvisRecu,
};
