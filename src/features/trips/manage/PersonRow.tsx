// Somebody who comes along, or would like to: who they are, their seats, and the way to their profile.
import { Armchair, ChevronRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { Block } from '../../../ui/cards/Blocks';
import { Avatar } from './Avatar';
import type { Traveller } from './People';
import css from './PersonRow.module.css';

interface Props {
  somebody: Traveller;
  /** Those of this booking: the same person may have another one on the trip. */
  seats: number | undefined;
}

/** Nothing stands there when the person cannot be had. */
export const PersonRow = observer(({ somebody: { id, details: reading, vip }, seats }: Props) => {
  if (reading.isComing) {
    return (
      <div className={css.row} role="progressbar" aria-label={t('Chargement')}>
        <Block className={css.disc} />
        <span className={css.bars}>
          <Block />
          <Block />
        </span>
      </div>
    );
  }
  const details = reading.answer;
  if (!details) return null;
  const { pictureVerified, profile, personne, nbrPlaceReserve = 0, userValidated = false } = details;
  const open = () =>
    void nav.push(
      'UserDetails',
      { conducteur: { id, pictureVerified, profile, personne }, hideContact: false },
      'instant',
    );
  return (
    <button type="button" className={css.row} onClick={open}>
      <Avatar of={details} vip={vip} isValidated={userValidated} />
      <span className={css.name}>
        <b>{shortName(personne?.firstname, personne?.lastname, { between: ' ', longest: 20 })}</b>
        <span>
          <Armchair aria-hidden />
          {`${seats ?? nbrPlaceReserve} ${t('place(s)')}`}
        </span>
      </span>
      <ChevronRight aria-hidden />
    </button>
  );
});
