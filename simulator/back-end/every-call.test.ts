/*
 * Holds the simulated back end against the app's own table of operations. One test compares paths:
 * what the app asks for, plus `OTHERS`, has to be exactly what the router answers. The other signs
 * in a driver and sends the operations one by one through the app's HTTP client, with `fetch`
 * replaced by the back end. Those calls share one world and run in the order in which `calls`
 * lists them, so moving an entry can break the ones after it.
 */
import { expect, test, vi } from 'vitest';
import { operations } from '../../src/data/client';
import { initHttpClient, request } from '../../src/data/http';
import type { Arguments, Operation } from '../../src/data/operation';
import { routes } from './back-end';
import { NOON, startBackEnd } from './testing';
import { draw } from './files/pictures';
import { PLACES, TOWNS } from './places';
import { placeRecord } from './trips/world';

/** What the app asks for outside its table of calls: pictures, and a mark that every context sends on its own. */
const OTHERS = [
  'GET /auto_moto/get_assurance',
  'GET /auto_moto/get_permis',
  'GET /auto_moto/get_picture',
  'GET /auto_moto_second/get_picture/{id}',
  'GET /files/{name}',
  'GET /me/avatar',
  'GET /me/cni',
  'GET /simulator/payments/bank',
  'GET /simulator/payments/card',
  'GET /simulator/payments/checkout/{key}',
  'GET /simulator/payments/intents/{secret}',
  'GET /simulator/payments/stripe.js',
  'POST /simulator/payments/intents/{secret}/confirm',
  'POST /simulator/payments/intents/{secret}/pay',
  'PUT /marquer-internet-access',
];

test('the app and the platform mean the same paths', () => {
  // Routes are listed without a query, so the operation's own is cut off before comparing.
  const asked = Object.values(operations).map(({ method, path }) => `${method} ${path.split('?')[0]}`);
  const answered = routes.map(({ method, path }) => `${method} ${path}`);
  // The set folds operations that share a method and path. `answered` is not folded, so a route
  // listed twice fails as well; sorting keeps the order of either list from counting.
  expect(answered.toSorted()).toEqual([...new Set([...asked, ...OTHERS])].toSorted());
});

/**
 * A text, unlike the `DAY` of the back end's core, which is a length in milliseconds.
 */
const DAY = '2026-03-11';
/**
 * The name of the file part is left to the caller because the calls differ in it: `avatar`, `cni`,
 * `file` or `image`. `more` adds the text fields, placed before the file.
 */
const photo = (part: string, more: Record<string, string> = {}) => {
  const form = new FormData();
  for (const [name, value] of Object.entries(more)) form.append(name, value);
  form.append(part, new Blob([draw('face', 0)], { type: 'application/octet-stream' }), 'photo.jpg');
  return form;
};
/**
 * `sendFacture` names the ride `idR` and `sendPickupFacture` names it `idCourse`, hence the
 * parameter. The content is no more than the mark with which a PDF begins.
 */
const invoice = (id: string, ride: number) => {
  const form = new FormData();
  form.append(id, String(ride));
  form.append('file', new Blob(['%PDF-1.4']), 'Facture.pdf');
  return form;
};

test('every call of the app is answered with something that reads', async () => {
  const at = startBackEnd();
  const { world } = at;
  const { user } = await at.signIn();
  // The account inside the world rather than the `user` of the sign-in, so entries that read its
  // fields get the values of the moment at which they run.
  const koffi = world.accounts.get(user.id);
  // She books the second seat, lends her referral code and receives opinions. The `!` relies on
  // the seeded accounts having this number.
  const gisele = world.accounts.findByPhone('229', '0161000004')!;
  const someone = [...world.accounts.all.values()].find(account => account.role === 'passenger')!;
  // Has the passenger request a ride from Koffi and gives its id, with the request still
  // unanswered; `accept` also answers it with yes.
  const ask = (options = {}) =>
    world.offers.request(someone.id, PLACES[1]!, PLACES[4]!, { drivers: [koffi.id], ...options }).id;
  const accept = (options = {}) => {
    const id = ask(options);
    world.offers.answer(koffi, id, true);
    return id;
  };
  // The id of the ride that the calls are busy with. One entry sets it and later ones read it,
  // which is why the entries are functions: their arguments are built only when their turn comes.
  let ride = 0;
  const phone = { telephone: '0161000001', indicatif: '+229' };
  // A pattern for four calls. Later uses bring a plate of their own, because a second vehicle with
  // a plate that is already registered is refused with 409.
  const vehicle = {
    autoMotoName: 'Bajaj',
    autoMotoImmatriculation: 'ZZ 0001 RB',
    autoMotoModel: 'Boxer',
    autoMotoCouleur: 'Noire',
    autoMotoNumeroCarteGrise: 'CG1',
    autoMotoMotorisation: 'Essence',
    autoMotoAnneeMiseEnCirculation: 2020,
    aClimatisation: false,
    nombreSieges: 2,
  };
  const [from, to] = [placeRecord(TOWNS.cotonou), placeRecord(TOWNS.ouidah)];
  // Published straight in the world, so that its id and its bookings are known before the calls
  // about them are written down.
  const trip = world.trips.publish(koffi, {
    lieuDepart: from,
    lieuArrivee: to,
    dateHeureDepart: '2026-03-20T08:00:00.000',
    prixPublie: 800,
    distance: 40,
  });
  // One booking to accept and one to reject, as a single one could not serve both calls.
  const [first, second] = [world.trips.book(trip.id, someone.id), world.trips.book(trip.id, gisele.id)];
  second.paid = true;
  // The school calls need one trip and a child who is on it. Without a seeded trip for this
  // driver, the test stops at the next line.
  const next = world.school.next(koffi)!;
  const child = next.steps[0]!.child.id;
  const shuttle = { courseId: world.shuttles.next(koffi)!.id, conducteur: koffi.id };
  // Kept because the last expectation reads from this very object the answer that
  // `sendResponseFeedback` adds.
  const ticket = world.opinions.openTicket(koffi, 'Bonjour');
  // Looked up anew at each use: vehicles are listed in the order of their adding, so after
  // `addOtherAuto` this is the new one.
  const own = () => world.vehicles.of(koffi).at(-1)!.id;
  // Starts 9e8 ms, or 250 hours, after `NOON` and lasts 1e8 ms, a little under 28 hours.
  const rental = (more = {}) =>
    world.rentals.request(own(), someone.id, { from: NOON + 9e8, to: NOON + 1e9, ...more }).id;
  const opinion = { avis: 'Très bien', rating: 5 };
  const id = koffi.id;

  // In the order of a day, since what one call changes the next one meets.
  const calls: { [name in keyof typeof operations]: () => Arguments<(typeof operations)[name]> } = {
    // The mapped type above asks for an entry for each operation, with that operation's own
    // arguments, so a new operation does not compile until it is listed here.
    verifyUserExists: () => [{ phoneCode: '+229', tel: '0161000001' }],
    verifyEmailExists: () => [{ email: 'personne@exemple.bj' }],
    loginWithHeroku: () => [{ username: '+2290161000001', password: 'demo1234' }],
    signUpVtc: () => [
      {
        lastname: 'Bio',
        firstname: 'Ali',
        email: 'ali@exemple.bj',
        tel: '0169000001',
        indicatifTel: '+229',
        password: 'azerty',
      },
    ],
    newPasswordForgotten: () => [{ ...phone, mode: 'sms' }],
    // Read when its turn comes, after `newPasswordForgotten` has asked for a code.
    verifyPasswordForgotten: () => [{ ...phone, code: at.codes[0]! }],
    passwordRestore: () => [{ ...phone, newPassword: 'nouveau' }],
    // Sets the password that `loginWithHeroku` has used, after `passwordRestore` has chosen
    // another.
    editPassword: () => [{ idUser: id, password: 'demo1234' }],
    getUserData: () => [],
    checkAccountValidate: () => [],
    // Sends the account's present values back, phone included, so the number is not taken for
    // somebody else's.
    updateUser: () => [
      { id },
      { ...(koffi.identity as Required<typeof koffi.identity>), tel: koffi.phone, indicatifTel: koffi.dialling },
    ],
    getPersonDetails: () => [{ id: someone.id }],
    getUserPreferences: () => [],
    addUserPreferences: () => [koffi.preferences as Required<NonNullable<typeof koffi.preferences>>],
    verifyVipByUser: () => [{ idConducteur: id }],
    signalProfil: () => [{ motif: 'Retard', contenu: 'Une heure' }],
    getUserAuto: () => [],
    getUserAllAuto: () => [],
    addAutoMotoVtc: () => [vehicle],
    updateAutoMoto: () => [{ ...vehicle, autoMotoImmatriculation: 'ZZ 0002 RB' }],
    // The oldest of his vehicles, whereas `own()` gives the newest.
    chooseVehiculeVtc: () => [{ user: id, autoId: world.vehicles.of(koffi)[0]!.id }],
    getPermisData: () => [],
    listAssurance: () => [],
    addAssuranceData: () => [
      { assureur: 'A', typeAssurance: 'T', assuranceEndAt: `${DAY}T00:00:00.000`, assuredAt: `${DAY}T00:00:00.000` },
    ],
    updateProfilImage: () => [photo('avatar')],
    updateCNIImage: () => [photo('cni')],
    updateAutoImage: () => [photo('file')],
    updatePermisImage: () => [photo('file')],
    updateAssuranceImage: () => [photo('file')],
    getParrainCode: () => [],
    // Made by the platform's own function, so the test does not repeat how a code is put together.
    validateParrainCode: () => [{ code: world.accounts.referralCode(gisele) }],
    getParrainageGift: () => [],

    eligibleVtc: () => [],
    haveAbonnementValide: () => [],
    bornesDistancesVtc: () => [],
    updateRayon: () => [{ rayon: 6 }],
    changeOnlineStatus: () => [{ online: true }],
    checkIfOnline: () => [],
    updatePosition: () => [{ lieu: { latitude: 6.37, longitude: 2.43, nom: '', headingAccuracy: 0 } }],
    getZentaxiCollegues: () => [],
    zonesCourses: () => [],
    reportRadar: () => [{ latitude: 6.4, longitude: 2.3, type: 'mobile' }],
    getListRadar: () => [],
    // The request is made while the arguments are built, and its id serves the calls down to
    // `sendFacture`.
    checkCourseDriveAvail: () => [{ conducteur: id, course: (ride = ask()) }],
    checkIfConducteurReply: () => [{ courseId: ride }],
    // Answered by the call itself this time, not by `accept`. Arrival, start, pause and end follow
    // in the order of a real ride.
    acceptOrRejetDemandeCourse: () => [{ courseId: ride, accepted: true }],
    getCurrentCourse: () => [{ conducteur: id }],
    getDemandeCourse: () => [{ courseId: ride }],
    arriverPointDepart: () => [{ courseId: ride }],
    demarrerCourse: () => [{ courseId: ride }],
    addPauseRequest: () => [{ courseId: ride }],
    endPause: () => [{ courseId: ride }],
    actionOnPauseRequest: () => [{ courseId: ride, accepted: false }],
    terminerCourser: () => [{ courseId: ride, onWallet: true }],
    getFactureVtc: () => [{ courseId: ride }],
    sendFacture: () => [invoice('idR', ride)],
    demarrerCourseHorraire: () => {
      // A second ride, by the hour. Accepting and arriving happen in the world, since only its
      // start and its end are to be called here.
      ride = accept({ hourly: true });
      world.driving.arrive(world.rides.get(ride));
      return [{ courseId: ride }];
    },
    terminerCourseHorraire: () => [{ courseId: ride, onWallet: true }],
    // A ride of its own, whose id is not kept because no later call needs it.
    CancelCourse: () => [{ courseId: accept(), motifAnnulation: 'Panne' }],
    getAnnulationPenalite: () => [],
    getCoursesscheduler: () => [],
    // Planned for 1e6 ms, nearly 17 minutes, after `NOON`. Its id stays in `ride` for the next
    // entry to cancel.
    allerCoursePlanifier: () => [{ courseId: (ride = accept({ plannedFor: NOON + 1e6 })) }],
    createPickup: () => {
      // Ends the planned ride, so that the pickup created next is the one that `rides.current`
      // finds in `pickPauseInitiate`.
      world.driving.cancelByPassenger(ride);
      return [{ lieuDepart: from, lieuArrive: null, indicatifTel: '+229', tel: '01', type: 'ZEM', codeParrain: '' }];
    },
    // The pickup got its id inside the platform, so it is fetched here as the driver's current
    // ride and kept for the three pickup calls after it.
    pickPauseInitiate: () => [{ courseId: (ride = world.rides.current(id)!.id) }],
    pickEndPause: () => [{ courseId: ride }],
    finishPickup: () => [{ courseId: ride, lieuArrive: to }],
    sendPickupFacture: () => [invoice('idCourse', ride)],
    // Placed after the rides, so that the history and the sums below have finished and cancelled
    // ones to tell of.
    historiqueCourseByDate: () => [{ date: DAY }],
    getStatisticsDay: () => [],
    statistiqueMonthVtc: () => [{ annee: 2026 }],
    vtcTotalCourse: () => [],
    vtcTotalDistance: () => [],
    getCarbon: () => [],
    countGain: () => [],
    sommeTotalePercue: () => [],
    getObjectifDay: () => [{ date: DAY }],
    totalBonusWeek: () => [],
    getLotGamification: () => [{ page: 1 }],
    echangerPointLot: () => [{ lotId: 1 }],
    getHistoriqueForLotGamification: () => [{ page: 1 }],

    checkTrajetWallet: () => [],
    verificationPays: () => [{ latitude: 6.37, longitude: 2.43 }],
    checkIfTrajetExiste: () => [
      { typeTrajet: 'PONCTUEL', natureTrajet: 'ALLERSIMPLE', dateHeureDepart: '2026-03-21T08:00:00.000' },
    ],
    getCovoitureAuto: () => [],
    getPrice: () => [{ moyensTransport: 2, distance: 40, departLatitude: 6.37, departLongitude: 2.43 }],
    createTravel: () => [{ lieuDepart: from, lieuArrivee: to, dateHeureDepart: '2026-03-21T08:00:00.000' }],
    createAlertePassager: () => [{ lieuDepart: from, lieuArrivee: to }],
    getTrajetsAvenir: () => [],
    getTrajetsCovoiturageByDate: () => [{ date: '2026-03-20' }],
    // Both bookings are answered before `annulerTrajet` cancels their trip.
    acceptReservation: () => [{ idReservation: first.id, idClient: first.passenger }],
    rejectReservation: () => [{ idReservation: second.id, idClient: second.passenger }],
    getTrajetById: () => [{ id: trip.id }],
    updateTravel: () => [{ idTrajet: trip.id, nombrePlace: 2, typeTrajet: null }],
    seeTrajet: () => [{ id: trip.id }],
    getFacture: () => [{ idTrajet: trip.id, idClient: id }],
    // The trip has to stay readable after this: `getPersonDetailsWithPlace` and the opinions
    // further down still name it.
    annulerTrajet: () => [{ idTrajet: trip.id, motifAnnulation: 'Panne' }],
    getPersonDetailsWithPlace: () => [{ id: someone.id, idTrajet: trip.id }],
    getAlerts: () => [],
    // `createAlertePassager` has run before, so there is an alert to delete. `Number` is needed
    // because the record types its id as any JSON value.
    deleteAlert: () => [{ id: Number(world.trips.alerts(koffi)[0]!.id) }],

    addOtherAuto: () => [{ ...vehicle, autoMotoImmatriculation: 'ZZ 0003 RB' }],
    // From here on `own()` is the vehicle of `addOtherAuto`, which is then pictured, offered,
    // rented and withdrawn.
    updateOtherAuto: () => [{ ...vehicle, autoMotoImmatriculation: 'ZZ 0004 RB', autoId: own() }],
    addAutoPicture: () => [photo('file', { autoId: String(own()) })],
    putCarInLocationOther: () => [
      {
        boite: 'AUTO',
        prixPublieJournalier: 5000,
        prixPublieJournalierHorsVille: 7000,
        compagnieAssurance: 'A',
        chauffeur: false,
        numeroAssurance: '1',
        autoMoto: own(),
      },
    ],
    // The rental is requested while the arguments are built, so `putCarInLocationOther` has to
    // come first and offer the vehicle.
    answerCarSharingRequest: () => [{ idReservation: rental(), idClient: someone.id, action: 1 }],
    answerCarSharingRequestOut: () => [
      { idReservation: rental({ outOfTown: true }), idClient: null, action: 1, prix: 8000 },
    ],
    getListDemandeLocation: () => [],
    getBookings: () => [],
    getUserLocationProprietaireByDate: () => [{ date: DAY }],
    findOneVehicule: () => [
      { id: own(), dateHeureDepart: '2026-03-20T08:00:00.000', dateHeureRetour: '2026-03-21T08:00:00.000' },
    ],
    getFactureLocation: () => [{ idReservation: world.rentals.all.at(-1)!.id, idClient: id }],
    CancelLocation: () => [{ idReservation: world.rentals.all.at(-1)!.id, motifAnnulation: 'Panne' }],
    retraitLocationAuto: () => {
      // The last two rentals are the ones requested above; they are cancelled before their vehicle
      // is withdrawn. `id` is the rental's here and hides the driver's.
      for (const { id } of world.rentals.all.slice(-2)) world.rentals.cancel(koffi, id, 'Panne');
      return [{ autoId: own() }];
    },

    kidwayDemandeActivation: () => [],
    prochainvoyageSchool: () => [],
    getkidwayHistory: () => [{ conducteur: id, date: DAY }],
    kidwayStartTrip: () => [{ id: next.id }],
    kidwaymarquerPointRendevous: () => [{ trip_id: next.id, enfant_id: child }],
    kidwaymarquerAEnfantABord: () => [{ trip_id: next.id, enfant_id: child }],
    // This operation spells the key `enfantId`, unlike the two before it.
    kidwaymarquerAEnfantADestination: () => [{ trip_id: next.id, enfantId: child }],
    getOneTripInfo: () => [{ tripId: next.id }],
    getChildById: () => [{ id: child }],
    prochaineCourseAeroport: () => [{ conducteur: id }],
    getAeroportByDate: () => [{ date: DAY, conducteur: id }],
    detailsCourseAeroport: () => [{ id: shuttle.courseId }],
    taximanuelconducteurdemarrer: () => [shuttle],
    taximanuelconducteurterminer: () => [shuttle],

    getWallet: () => [],
    getTransactionByDate: () => [{ date: DAY }],
    demandeRetrait: () => [{ montant: 500 }],
    getStripeConfig: () => [],
    creditWalletByStripe: () => [{ idWallet: 1, montant: 1000 }],
    // Stands in for the payment page: the line that `creditWalletByStripe` has just added is paid
    // in the world, then reported as paid. It has to follow that call directly, since another
    // credit would put its own line at the end.
    updateWalletTransactionInfo: () => {
      const line = world.wallet.lines.at(-1)!;
      world.wallet.intents.pay(`pi_${line.id}_secret_${world.wallet.paymentKey(line.id)}`, '4242 4242 4242 4242');
      return [{ factureId: `pi_${line.id}`, idTransaction: line.id, statut: 'PAYER', idWallet: 1, montant: 1000 }];
    },
    creditWalletByFedaPay: () => [
      { idWallet: 1, montantAvecTaux: 1000, montant: 1000, country: 'bj', indicatifTel: '+229', tel: '01' },
    ],
    creditWalletByMoMo: () => [{ idWallet: 1, montant: 1000, indicatifTel: '+229', tel: '01' }],
    creditWalletByTmoney: () => [{ idWallet: 1, montant: 1000 }],

    // Asked before `postAvis` gives an opinion on the same trip and person.
    checkAvis: () => [{ trajet: trip.id, idReceiver: someone.id }],
    checkAvisParticulier: () => [{ idReceiver: gisele.id, location: 1 }],
    checkAvisAgence: () => [{ idReceiver: 1, location: 1 }],
    postAvis: () => [{ ...opinion, idTrajet: trip.id, idReceiver: someone.id }],
    postAvisLocationParticulier: () => [{ ...opinion, idReceiver: gisele.id, location: 1 }],
    postAvisLocation: () => [{ ...opinion, idVehicule: null }],
    getAvisEmis: () => [{ id }],
    getAvisRecu: () => [{ id }],
    sendFeedback: () => [photo('image', { description: 'Carte blanche', isImage: 'true', origine: 'zuri' })],
    getFeedback: () => [{ userId: id }],
    getFeedbackDetails: () => [{ ticketId: ticket.id }],
    followFeedback: () => [{ ticketId: ticket.id }],
    // The ampersand and the accent show whether the text survives its encoding; the last
    // expectation compares it letter by letter.
    sendResponseFeedback: () => [{ idTicket: ticket.id, response: 'Merci & à bientôt' }],
    reOpenFeedback: () => [{ ticketId: ticket.id }],

    // Comes last, because the calls before it are made in the name of this account.
    deleteUserAccount: () => [],
  };

  // Hands the client's requests to the back end in this process, so nothing goes over the network.
  vi.stubGlobal('fetch', (address: string, init: RequestInit) => at.fetch(new Request(address, init)));
  initHttpClient(user.tokenSalt);
  // Failures are gathered by operation name instead of ending the test, so one run shows which
  // calls fail, though a later one may fail only because of an earlier one.
  const wrong: Record<string, string> = {};
  // `Object.entries` keeps the order in which the names are written, and the `await` below
  // finishes a call before the arguments of the next are built.
  for (const [name, given] of Object.entries(calls)) {
    const operation: Operation = operations[name as keyof typeof operations];
    // Only a rejected request is gathered. An error thrown while `given()` builds the arguments
    // ends the test at once, since it arises before there is a promise to catch it.
    await request(operation, given()).catch((error: Error & { said?: string }) => {
      wrong[name] = `${error.message} ${error.said ?? ''}`;
    });
  }
  // Undone before the expectations, since a failing one throws and would leave the stub in place.
  vi.unstubAllGlobals();
  expect(wrong).toEqual({});
  expect(ticket.answers[0]!.text).toBe('Merci & à bientôt');
});
