// The frame of every card about a vehicle: its photo with badges over it, its name, and what the card tells of it.
import { CarFront, Eye } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { t } from '../../lib/translation';
import { Picture } from './Picture';
import css from './VehicleCard.module.css';

interface BadgeProps {
  icon: LucideIcon;
  /** Red for what is taken. */
  isRed?: boolean;
  children: ReactNode;
}
export const Badge = ({ icon: Icon, isRed, children }: BadgeProps) => (
  <span className={css.badge} data-red={isRed}>
    <Icon aria-hidden />
    {children}
  </span>
);

/** What there is to know of a vehicle, side by side. */
export const Features = ({ of }: { of: readonly (readonly [icon: LucideIcon, text: string])[] }) => (
  <ul className={css.features}>
    {of.map(([Icon, text], index) => (
      <li key={index}>
        <Icon aria-hidden />
        {text}
      </li>
    ))}
  </ul>
);

interface Props {
  picture: string | undefined;
  /** The first one stands at the start, the last of several at the end. */
  badges?: ReactNode;
  title: string;
  /** Stands after the title. */
  mark?: ReactNode;
  onPhoto?: () => void;
  onOpen?: () => void;
  children: ReactNode;
}

export const VehicleCard = ({ picture, badges, title, mark, onPhoto, onOpen, children }: Props) => (
  <article className={css.card}>
    <div className={css.band}>
      <Picture address={picture} alt="" before="placeholder" placeholder={<CarFront aria-hidden />} />
      {onPhoto && (
        <button type="button" className={css.whole} aria-label={t('Photo')} onClick={onPhoto}>
          <Eye aria-hidden />
        </button>
      )}
      <div className={css.badges}>{badges}</div>
    </div>
    <div className={css.about}>
      <h3>
        <span>{title}</span>
        {mark}
      </h3>
      {children}
    </div>
    {onOpen && <button type="button" className={css.whole} aria-label={title} onClick={onOpen} />}
  </article>
);
