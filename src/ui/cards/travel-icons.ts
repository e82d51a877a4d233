// The icons of travel habits; those that the icon set lacks are drawn in its manner.
import {
  Accessibility,
  Bus,
  Car,
  CarTaxiFront,
  Cigarette,
  MessageCircle,
  Motorbike,
  Music,
  OctagonPause,
  UserRound,
  Utensils,
  VenusAndMars,
  createLucideIcon,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import type { Asked } from '../../lib/travel-preferences';

const line = (d: string) => ['path', { d, key: d }] as const;
const circle = (cx: number, cy: number, r: number) => ['circle', { cx, cy, r, key: `${cx} ${cy}` }] as const;
const icon = (...node: (ReturnType<typeof line> | ReturnType<typeof circle>)[]) =>
  createLucideIcon({ node: node.map(([tag, shape]) => [tag, shape]) });

/** A driver in front, a bench under a roof behind. */
const Tricycle = icon(
  line('M4 15V6h10l4 6h1a2 2 0 0 1 2 2v1'),
  line('M2 6h14M4 12h14M11 6v6M9 17.5h7'),
  circle(6.5, 17.5, 2.5),
  circle(18.5, 17.5, 2.5),
);
const Man = icon(circle(12, 4, 2), line('M10 22v-7H8V9.5h8V15h-2v7z'));
const Woman = icon(circle(12, 4, 2), line('M10 22v-5H7l3-7.5h4L17 17h-3v5z'));

/** What each question is about. */
export const questionIcons: Record<Asked, LucideIcon> = {
  userType: Car,
  genre: VenusAndMars,
  enjoyMusicInCar: Music,
  discussInCar: MessageCircle,
  smokeInCar: Cigarette,
  eatInCar: Utensils,
  acceptPeopleDisabilities: Accessibility,
  tolerateStops: OctagonPause,
};
/** Of the answers that have one of their own. */
export const answerIcons = new Map([
  ['CONDUCTEUR', Motorbike],
  ['TRICYCLE', Tricycle],
  ['TAXIMAN', CarTaxiFront],
  ['SOCIETE', Bus],
  ['PASSAGER', UserRound],
  ['M', Man],
  ['F', Woman],
]);
