// How old somebody is who was born on a date, above the wheels that turn to it.
import { Cake } from 'lucide-react';
import { Stamp } from '../../lib/stamp';
import css from './Age.module.css';

/** In full years; a birthday still to come this year does not count yet. */
export function ageOf(birth: Stamp, today = Stamp.local()): number {
  const isToCome = today.month < birth.month || (today.month === birth.month && today.day < birth.day);
  return today.year - birth.year - (isToCome ? 1 : 0);
}

export const Age = ({ date }: { date: Stamp }) => (
  <div className={css.card}>
    <Cake aria-hidden />
    <p>
      Votre âge
      <b>{ageOf(date)} ans</b>
    </p>
    <span>{date.format('fr-FR', { day: '2-digit', month: 'long', year: 'numeric' })}</span>
  </div>
);
