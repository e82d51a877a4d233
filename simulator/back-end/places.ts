// Places that people in and around Cotonou ride to, and how far they are from each other.
import { distance, type Point } from '../maps/geometry';

export interface Place extends Point {
  nom: string;
}

const place = (nom: string, lat: number, lng: number): Place => ({ nom, lat, lng });

export const PLACES: readonly Place[] = [
  place('Place de l’Étoile Rouge, Cotonou', 6.3725, 2.4061),
  place('Marché Dantokpa, Cotonou', 6.3716, 2.4336),
  place('Carrefour Cadjèhoun, Cotonou', 6.3612, 2.404),
  place('Aéroport de Cotonou', 6.3573, 2.3843),
  place('Stade de l’Amitié, Kouhounou', 6.3807, 2.3846),
  place('Place des Martyrs, Cotonou', 6.3536, 2.3995),
  place('Carrefour Vêdoko, Cotonou', 6.3754, 2.3885),
  place('CNHU, Cotonou', 6.3565, 2.4187),
  place('Marché Ganhi, Cotonou', 6.3577, 2.4345),
  place('Plage de Fidjrossè, Cotonou', 6.3488, 2.3702),
  place('Carrefour Agla, Cotonou', 6.3822, 2.3662),
  place('Carrefour Mènontin, Cotonou', 6.3858, 2.3948),
  place('Place Bulgarie, Cotonou', 6.3663, 2.4128),
  place('Église Sainte-Rita, Cotonou', 6.3767, 2.4112),
  place('Carrefour Le Bélier, Akpakpa', 6.3697, 2.4404),
  place('Sègbèya, Akpakpa', 6.3702, 2.4652),
  place('PK3, Akpakpa', 6.3675, 2.4781),
  place('Carrefour Godomey', 6.3952, 2.3392),
  place('Université d’Abomey-Calavi', 6.4156, 2.3432),
  place('Carrefour Kpota, Abomey-Calavi', 6.4478, 2.3556),
];

/** Where the phone is until somebody moves it. */
export const START = PLACES[0]!;

/** For longer trips. */
export const TOWNS: Record<'cotonou' | 'portoNovo' | 'ouidah' | 'bohicon' | 'parakou', Place> = {
  cotonou: place('Cotonou', 6.3654, 2.4183),
  portoNovo: place('Porto-Novo', 6.4969, 2.6289),
  ouidah: place('Ouidah', 6.3631, 2.0851),
  bohicon: place('Bohicon', 7.1783, 2.0667),
  parakou: place('Parakou', 9.3372, 2.6303),
};

export const kmStraight = (from: Point, to: Point) => distance(from, to) / 1000;

/** Kilometres by road, to ten metres: the streets of Cotonou make a way 18 % longer, give or take a few. */
export const kmByRoad = (from: Point, to: Point) => Math.round(kmStraight(from, to) * 118) / 100;

export const nearest = (to: Point): Place =>
  PLACES.reduce((best, place) => (kmStraight(place, to) < kmStraight(best, to) ? place : best));
