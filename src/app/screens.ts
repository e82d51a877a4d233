// The map of the house: every screen with what it needs, what it gives back, and where its file is.
import type { Found } from '../data/documents/database';
import type { AppNotification, VoiceCall } from '../data/documents/queries';
import type { GuideName } from '../features/guides/guides';
import type { People } from '../features/trips/manage/People';
import type { ScreenName } from '../flow/navigator';
import type { Page } from '../flow/page';
import type { Place } from '../lib/distance';
import type { DisplayType, TYPE_OF_START } from '../lib/kinds';
import type { Stamp } from '../lib/stamp';
import type { AutoMoto } from '../records/account';
import type { OfferData } from '../records/offer';
import type { OwnerReservation } from '../records/rental';
import type { DemandeCourse } from '../records/ride';
import type { DriverTravel } from '../records/school';
import type { AeroportTravel } from '../records/shuttle';
import type { UserDetailsObject } from '../records/statistics';
import type { Conducteur, Lieu, Passager, Travel } from '../records/trip';
import type { ScreenView } from '../ui/pages/Pages';
import DividerRoute from './DividerRoute';

interface Plain {
  // eslint-disable-next-line typescript/no-empty-object-type
  needs: {};
  gives: void;
}

interface Rating {
  needs: { data: Record<string, unknown>; notification: string };
  gives: void;
}

declare module '../flow/navigator' {
  interface Screens {
    DevelopmentPage: Plain;
    /** One shared component in its states. */
    ComponentPage: { needs: { name: string }; gives: void };
    /** The first screen: the logo, then the gate, the landing page or the home shell in its place. */
    DividerRoute: {
      needs: { /** How long the logo has been standing already, in ms. */ stood?: number | undefined };
      gives: void;
    };
    /** `isForCall`: only the call that the driver wanted to place needs one of them, and they may go back without. */
    PermissionsManagerPage: { needs: { isForCall?: boolean }; gives: void };
    LandingPage: Plain;
    LoginPage: Plain;
    SignupPage: Plain;
    ForgotPasswordPage: Plain;
    /**
     * The code of a forgotten password, then the new one; the number stands without its dialling code ("+229"). The code was
     * sent just now, unless there is a moment, in milliseconds since 1970.
     */
    ResetPasswordStepsPage: {
      needs: { mode: 'WhatsApp' | 'SMS'; telephone: string; indicatif: string; sentAt?: number };
      gives: void;
    };
    /** The picture guides on signing up and setting the phone up, the menu of all of them, and any one of them. */
    SignConfigHow: Plain;
    HowItWorks: Plain;
    GuidePage: { needs: { guide: GuideName }; gives: void };
    EditPassword: Plain;
    AboutPage: Plain;
    /** The terms of use. */
    AboutCguPage: Plain;
    HomePage: {
      needs: { start: TYPE_OF_START; /** The driver has just put off the wallet reminder. */ reminded?: boolean };
      gives: void;
    };
    /** The way to the histories of all services. */
    ServiceZel: Plain;
    /** The idle home screen. */
    HomeWithoutCourse: Plain;
    /** What the driver has planned with all services. */
    UpcomingTripsPage: Plain;
    /** Radars and alerts around the driver, on a map. */
    RadarMapScreen: Plain;
    /** 3, 2, 1, "GO!", then `end`, unless the driver has called it off before: then `close`. Neither closes it by itself. */
    CountdownPage: { needs: Record<'end' | 'close', (page: Page<'CountdownPage'>) => unknown>; gives: void };
    /** A word to the support, with a picture of the screen to draw on; gives true when it was sent. */
    SupportTicket: { needs: { picture: Blob }; gives: true };
    /**
     * A ride offer: counts down and takes the driver's answer. The intake (services/offers) opens it above what is open,
     * rings from before it opens until it has closed, and clears the app's notifications once the driver sees it. The
     * screen vibrates, and marks the offer as processed.
     */
    ShowCourseAppLaunch: { needs: OfferData; gives: void };
    /** The ride in progress; `back` shows an arrow, `home` makes the back key return to a new home shell. */
    DetailsCourses: { needs: { travelRequest: DemandeCourse; back?: boolean; home?: boolean }; gives: void };
    /** The street pickup in progress. */
    ClickCollect: { needs: { course: DemandeCourse; depart: Lieu }; gives: void };
    /** A finished street pickup; `polylines` is the way that its driver has just been shown. */
    PickupDetails: {
      needs: { travelRequest: DemandeCourse; fromHistory: boolean; polylines?: readonly Place[] };
      gives: void;
    };
    Courses: Plain;
    /** A finished ride's invoice in figures. */
    FactureDetails: { needs: { courseId: number; courseData: DemandeCourse }; gives: void };
    /** The questions on travel habits; gives whether the answers were saved. */
    PreferencesUpdaterPage: { needs: Plain['needs']; gives: boolean };
    /** A new driver's identity and vehicle: only a saved form closes them. */
    ForceUpdateProfilIdentity: { needs: { userDetails: UserDetailsObject }; gives: void };
    ForceUpdateAutoMoto: { needs: { auto?: AutoMoto | undefined }; gives: void };
    /** The photos that the platform verifies before a new driver may work. */
    ImagesRequestPage: Plain;
    /** The photo of one document, which the driver may replace until it is verified. */
    ImageDisplayer: { needs: { displayType: DisplayType; verified: boolean }; gives: void };
    /** Any photo, by its address. */
    PhotoViewer: { needs: { address: string; /** Whether it may stay on the phone. */ isKept?: boolean }; gives: void };
    /** Lets the driver cut a photo to size; gives the part as a JPEG. */
    PhotoCropper: { needs: { photo: Blob }; gives: Blob };
    ProfilPage: Plain;
    /** The answers on travel habits, as a part of the profile; `leave` closes what it stands in. */
    ProfilPreferencesTab: { needs: { leave?: () => void }; gives: void };
    /** Another vehicle of the driver, and a change to one of them. */
    AddAutoMoto: Plain;
    EditAutoMoto: { needs: { auto: AutoMoto }; gives: void };
    /** Offers a vehicle for rent; gives whether the platform has the offer. */
    SetCarInLocationOtherForm: { needs: { auto: AutoMoto }; gives: boolean };
    /** The photo of a vehicle for rent, which its owner may replace until the vehicle is verified. */
    ImageLocationDisplayer: { needs: { vehicle: number; isValidated: boolean }; gives: void };
    Wallet: Plain;
    /** Tops up the wallet with this id. */
    CreditWallet: { needs: { idWallet: number }; gives: void };
    /** The top-up of this amount has worked. */
    CreditWalletSuccess: { needs: { amount: number }; gives: void };
    /** The checkout of a payment vendor. */
    Fedapay: { needs: { url: string }; gives: void };
    /** Has money of the balance paid out; without a balance there is none. */
    RetraitWallet: { needs: { solde?: number }; gives: void };
    HistoriqueRemboursements: Plain;
    ParainageHome: Plain;
    Inbox: Plain;
    /** One notification in full, with what the driver can do about it. */
    NotificationItem: { needs: { message: Found<AppNotification> }; gives: void };
    /** Ratings that a notification asks for: it says of whom, and counts as read once its page has opened. */
    TrajetNoteConducteur: Rating;
    TrajetNotePassager: Rating;
    TrajetNoteLocation: Rating;
    /** The conversation with one other person. */
    InboxItem: { needs: { chat: string; person: number }; gives: void };
    /** Somebody calls the driver, or the driver them; both close by themselves when the call has ended. */
    VoiceCallScreen: { needs: { call: VoiceCall }; gives: void };
    VoiceCallerScreen: { needs: { call: VoiceCall }; gives: void };
    /** The public profile of somebody else. */
    UserDetails: { needs: { conducteur: Conducteur; hideContact: boolean }; gives: void };
    AlertFraud: Plain;
    /** The driver's carpool trips by day. */
    Trajets: { needs: { date?: Stamp }; gives: void };
    /** The carpool trip that `researchProvider` holds, seen `count` times so far. */
    TrajetDetails: { needs: { count: number }; gives: void };
    /** Everybody who comes along on it. */
    TrajetPassengerDisplayer: { needs: { passagers: readonly Passager[]; people: People }; gives: void };
    /** Changes the carpool trip with this id; `conducteur` is its driver. */
    EditTravel: { needs: { id: number; conducteur: number }; gives: void };
    TravelEditSuccessPage: Plain;
    /** A carpool trip's way on the map. */
    ShowRide: { needs: { travel: Travel }; gives: void };
    /** The reservations of the driver's vehicles by day, and one of them. */
    HistoriquesLocation: Plain;
    /** `day` is the one under which the platform has it, as "2026-03-01". */
    LocationReservationDetails: { needs: { reservation: OwnerReservation; day: string }; gives: void };
    /** School trips by day, today's first unless another day is given. */
    HistoriqueKidway: { needs: { dateDepart?: Stamp }; gives: void };
    /** The school trip that the driver carries out. */
    DriverTrajetDetails: { needs: { trip: DriverTravel }; gives: void };
    /** What the driver must know of a child on one of their trips. */
    KidDetails: { needs: { child: number }; gives: void };
    HistoriqueAeroport: Plain;
    /** An airport shuttle ride. */
    DetailsCourseNavette: { needs: { travelRequest: AeroportTravel }; gives: void };
    DashboardPage: Plain;
    /** What the platform rewards today, and how far the driver is. */
    Objectifs: Plain;
    ScorePage: Plain;
    /** Prizes to be had for points. */
    ShopPage: Plain;
    /** The prizes that the driver has taken, and whether they have been handed over. */
    HistoriqueLots: Plain;
    /** Publishes a carpool trip. */
    PublishTravel: Plain;
    TravelPublishSuccessPage: Plain;
    /** The owner's vehicles, and who wants to rent them. */
    VehiculesDemandes: Plain;
    /** The driver's tickets at the support, and one of them. */
    Feedbacks: Plain;
    FeedbackDetails: { needs: { ticket: number }; gives: void };
    /** A report to the platform, which names nobody; half-written words wait for the member whom they are about. */
    SignalTravel: { needs: { about?: number }; gives: void };
    /** The search for a street passenger's destination. */
    SearchScreen: { needs: Plain['needs']; gives: Lieu };
    /** The search for any other place. */
    AutoplexionPlace: { needs: Plain['needs']; gives: Lieu };
  }
}

export const screens: Record<ScreenName, () => Promise<{ default: ScreenView }>> = {
  DevelopmentPage: () => import('./development/DevelopmentPage'),
  ComponentPage: () => import('./development/ComponentPage'),
  // Part of the app's first file: the logo is there without a further request.
  DividerRoute: async () => ({ default: DividerRoute }),
  PermissionsManagerPage: () => import('../features/accounts/PermissionsManagerPage'),
  LandingPage: () => import('../features/accounts/LandingPage'),
  LoginPage: () => import('../features/accounts/LoginPage'),
  SignupPage: () => import('../features/accounts/SignupPage'),
  ForgotPasswordPage: () => import('../features/accounts/ForgotPasswordPage'),
  ResetPasswordStepsPage: () => import('../features/accounts/ResetPasswordStepsPage'),
  SignConfigHow: () => import('../features/guides/SignConfigHow'),
  HowItWorks: () => import('../features/guides/HowItWorks'),
  GuidePage: () => import('../features/guides/GuidePage'),
  EditPassword: () => import('../features/accounts/EditPassword'),
  AboutPage: () => import('../features/accounts/AboutPage'),
  AboutCguPage: () => import('../features/accounts/AboutCguPage'),
  HomePage: () => import('../features/shell/HomePage'),
  ServiceZel: () => import('../features/shell/ServiceZel'),
  HomeWithoutCourse: () => import('../features/home/HomeWithoutCourse'),
  UpcomingTripsPage: () => import('../features/home/UpcomingTripsPage'),
  RadarMapScreen: () => import('../features/home/RadarMapScreen'),
  CountdownPage: () => import('../features/home/CountdownPage'),
  SupportTicket: () => import('../features/home/SupportTicket'),
  ShowCourseAppLaunch: () => import('../features/offers/ShowCourseAppLaunch'),
  DetailsCourses: () => import('../features/rides/DetailsCourses'),
  ClickCollect: () => import('../features/rides/ClickCollect'),
  PickupDetails: () => import('../features/rides/PickupDetails'),
  Courses: () => import('../features/history/Courses'),
  FactureDetails: () => import('../features/history/FactureDetails'),
  PreferencesUpdaterPage: () => import('../features/people/preferences/PreferencesUpdaterPage'),
  ForceUpdateProfilIdentity: () => import('../features/profile/ForceUpdateProfilIdentity'),
  ForceUpdateAutoMoto: () => import('../features/profile/ForceUpdateAutoMoto'),
  ImagesRequestPage: () => import('../features/profile/ImagesRequestPage'),
  ImageDisplayer: () => import('../features/profile/ImageDisplayer'),
  PhotoViewer: () => import('../features/profile/PhotoViewer'),
  PhotoCropper: () => import('../features/profile/PhotoCropper'),
  ProfilPage: () => import('../features/profile/ProfilPage'),
  ProfilPreferencesTab: () => import('../features/people/preferences/ProfilPreferencesTab'),
  AddAutoMoto: () => import('../features/rental/AddAutoMoto'),
  EditAutoMoto: () => import('../features/rental/EditAutoMoto'),
  SetCarInLocationOtherForm: () => import('../features/rental/SetCarInLocationOtherForm'),
  ImageLocationDisplayer: () => import('../features/rental/ImageLocationDisplayer'),
  Wallet: () => import('../features/wallet/Wallet'),
  CreditWallet: () => import('../features/wallet/CreditWallet'),
  CreditWalletSuccess: () => import('../features/wallet/CreditWalletSuccess'),
  Fedapay: () => import('../features/wallet/Fedapay'),
  RetraitWallet: () => import('../features/wallet/RetraitWallet'),
  HistoriqueRemboursements: () => import('../features/wallet/HistoriqueRemboursements'),
  ParainageHome: () => import('../features/wallet/ParainageHome'),
  Inbox: () => import('../features/messages/inbox/Inbox'),
  NotificationItem: () => import('../features/messages/notification/NotificationItem'),
  TrajetNoteConducteur: () => import('../features/people/ratings/TrajetNoteConducteur'),
  TrajetNotePassager: () => import('../features/people/ratings/TrajetNotePassager'),
  TrajetNoteLocation: () => import('../features/people/ratings/TrajetNoteLocation'),
  InboxItem: () => import('../features/messages/chat/InboxItem'),
  UserDetails: () => import('../features/people/profiles/UserDetails'),
  VoiceCallScreen: () => import('../features/messages/calls/VoiceCallScreen'),
  VoiceCallerScreen: () => import('../features/messages/calls/VoiceCallerScreen'),
  AlertFraud: () => import('../features/messages/chat/AlertFraud'),
  Trajets: () => import('../features/trips/manage/Trajets'),
  TrajetDetails: () => import('../features/trips/manage/TrajetDetails'),
  TrajetPassengerDisplayer: () => import('../features/trips/manage/TrajetPassengerDisplayer'),
  EditTravel: () => import('../features/trips/manage/EditTravel'),
  TravelEditSuccessPage: () => import('../features/trips/manage/TravelEditSuccessPage'),
  ShowRide: () => import('../features/trips/manage/ShowRide'),
  HistoriquesLocation: () => import('../features/rental/HistoriquesLocation'),
  LocationReservationDetails: () => import('../features/rental/LocationReservationDetails'),
  HistoriqueKidway: () => import('../features/transport/school/HistoriqueKidway'),
  DriverTrajetDetails: () => import('../features/transport/school/DriverTrajetDetails'),
  KidDetails: () => import('../features/transport/school/KidDetails'),
  HistoriqueAeroport: () => import('../features/transport/shuttle/HistoriqueAeroport'),
  DetailsCourseNavette: () => import('../features/transport/shuttle/DetailsCourseNavette'),
  DashboardPage: () => import('../features/rewards/DashboardPage'),
  Objectifs: () => import('../features/rewards/Objectifs'),
  ScorePage: () => import('../features/rewards/ScorePage'),
  ShopPage: () => import('../features/rewards/ShopPage'),
  HistoriqueLots: () => import('../features/rewards/HistoriqueLots'),
  PublishTravel: () => import('../features/trips/publish/PublishTravel'),
  TravelPublishSuccessPage: () => import('../features/trips/publish/TravelPublishSuccessPage'),
  VehiculesDemandes: () => import('../features/rental/VehiculesDemandes'),
  Feedbacks: () => import('../features/people/tickets/Feedbacks'),
  FeedbackDetails: () => import('../features/people/tickets/FeedbackDetails'),
  SignalTravel: () => import('../features/people/profiles/SignalTravel'),
  SearchScreen: () => import('../features/places/SearchScreen'),
  AutoplexionPlace: () => import('../features/places/AutoplexionPlace'),
};

export const loadScreen = async (name: ScreenName): Promise<ScreenView> => (await screens[name]()).default;
