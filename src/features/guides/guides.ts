// The picture guides in the menu's order. Their pictures lie in public/guides and are taken by `npm run guides`.
import { Car, CarFront, CircleCheck, Info, Plane, Settings, UserPlus, UserRoundPlus, Wallet } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import type { Label } from '../../lib/translation';

interface Guide {
  topic: Label;
  icon: LucideIcon;
  pictures: number;
  fades?: true;
  /** Leaves the lower edge of the page free. */
  low?: true;
  /** The page around it is black as well. */
  dark?: true;
}

const list = {
  RegisterHow: { topic: "Comment s'inscrire", icon: UserPlus, pictures: 6, fades: true },
  InfosHow: { topic: 'Comment compléter ses informations', icon: Info, pictures: 5 },
  ConfigsHow: { topic: 'Comment configurer mon application', icon: Settings, pictures: 10, dark: true },
  AcceptHow: { topic: 'Comment accepter une course', icon: CircleCheck, pictures: 7, fades: true },
  PickupHow: { topic: 'Comment faire une course Vokalo-Pickup', icon: Wallet, pictures: 6, fades: true },
  NavetteHow: { topic: 'Comment faire une course navette', icon: Plane, pictures: 5, fades: true },
  RechargeHow: { topic: 'Comment recharger mon portefeuille', icon: Wallet, pictures: 4, fades: true },
  HowMakeParrainage: { topic: 'Comment parrainer un proche', icon: UserRoundPlus, pictures: 5 },
  CoConducteur: {
    topic: 'Comment poster un trajet de covoiturage',
    icon: Car,
    pictures: 10,
    low: true,
    dark: true,
  },
  MettreLocationHow: { topic: 'Comment mettre en location', icon: CarFront, pictures: 5, low: true },
} satisfies Record<string, Guide>;

export type GuideName = keyof typeof list;
export const guides: Readonly<Record<GuideName, Guide>> = list;

/** The address of a guide's picture, counted from 0. */
export const pictureOf = (guide: GuideName, index: number) => `/guides/${guide}-${index + 1}.webp`;
