// The card of a school trip: when it leaves, and which child goes from where to where.
import { ArrowRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { DriverTravel, EnfantEtapes } from '../../../records/school';
import { ChildPhoto } from './ChildPhoto';
import css from './TravelDriverItem.module.css';

const itemHistory = ({ id, photo, firstname, lastname, depart, arrivee }: EnfantEtapes) => (
  <span key={id} className={css.child}>
    <ChildPhoto address={photo} />
    <span className={css.way}>
      <b>{shortName(firstname, lastname, { between: ' ', isCapital: true })}</b>
      <span>{depart?.nom}</span>
      <span>{arrivee?.nom}</span>
    </span>
  </span>
);

interface Props {
  driverTravel: DriverTravel;
  onOpen: () => void;
}

export const TravelDriverItem = observer(
  ({ driverTravel: { heure_depart = '', enfant_etapes = [] }, onOpen }: Props) => (
    <button type="button" className={css.card} onClick={onOpen}>
      <span className={css.head}>
        <b>{t('Heure : {time}', { time: heure_depart })}</b>
        <ArrowRight aria-hidden />
      </span>
      {enfant_etapes.map(itemHistory)}
    </button>
  ),
);
