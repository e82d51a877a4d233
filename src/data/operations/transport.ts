// The back-end calls around school transport and the airport shuttle.
import { DriverTravel, KidData } from '../../records/school';
import { AeroportTravel } from '../../records/shuttle';
import { done, filled, get, json, known, many, one, optional, put, within } from '../operation';

interface ShuttleRide {
  courseId: number;
  conducteur: number;
}

export const transport = {
  // School transport
  kidwayDemandeActivation: put('/kidway/demande-activation', done),
  /** The next trip, of which "date_depart" is read; none when the reply is empty. */
  prochainvoyageSchool: get('/kidway/prochain-voyage', filled),
  getkidwayHistory: get('/kidway/dayly-trip?conducteur={conducteur}&date={date}&page=1&limit=100', many(DriverTravel)),
  getOneTripInfo: within(8000, get('/kidway/one-trip?tripId={tripId}', known(DriverTravel))),
  getChildById: get('/kidway/child-by-id?id={id}', known(KidData)),
  kidwayStartTrip: put('/kidway/start/trip', json<{ id: number }>(), done),
  kidwaymarquerPointRendevous: put(
    '/kidway/marquer-point-de-rendevous',
    json<{ trip_id: number; enfant_id: number }>(),
    done,
  ),
  kidwaymarquerAEnfantABord: put('/kidway/marquer-enfant-a-bord', json<{ trip_id: number; enfant_id: number }>(), done),
  // The child's key is another one here.
  kidwaymarquerAEnfantADestination: put(
    '/kidway/marquer-enfant-a-destination',
    json<{ trip_id: number; enfantId: number }>(),
    done,
  ),

  // Airport shuttle
  prochaineCourseAeroport: get(
    '/taximanuel/conducteur/ma-prochaine-course?conducteur={conducteur}',
    optional(AeroportTravel),
  ),
  getAeroportByDate: get(
    '/taximanuel/c/course-by-date?date={date}&conducteur={conducteur}&page=1&limit=50',
    many(AeroportTravel),
  ),
  detailsCourseAeroport: within(8000, get('/taximanuel/detail-course?id={id}', known(AeroportTravel))),
  taximanuelconducteurdemarrer: put('/taximanuel/conducteur/demarrer', json<ShuttleRide>(), one(AeroportTravel)),
  taximanuelconducteurterminer: put('/taximanuel/conducteur/terminer', json<ShuttleRide>(), one(AeroportTravel)),
};
