// The line that tells how long a ride has paused, and what that costs.
import { CirclePause } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { formatDuration, formatTime } from '../../lib/formats';
import { totalOfPauses } from '../../lib/ride-clocks';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import css from './PaidTime.module.css';

interface Props {
  ride: DemandeCourse;
  /** How long it has paused, where that is not to be added up. */
  time?: string;
}

export const PauseCounter = observer(({ ride: { pauses, statut, temps_pauses }, time }: Props) => {
  if (pauses.length === 0) return null;
  const { ms, montant } = totalOfPauses(pauses);
  return (
    <p className={css.line} data-kind="pause">
      <CirclePause aria-hidden />
      {t('Pause')} :<b>{time ?? (statut === 'TERMINEE' ? formatTime(temps_pauses) : formatDuration(ms))}</b>
      <em>+ {montant} F</em>
    </p>
  );
});
