// Lets the driver pick any number of days within the coming twelve months.
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { BottomSheet } from '../../../ui/pages/BottomSheet';
import { SheetHead } from '../../../ui/pages/SheetHead';
import css from './CalendarDialog.module.css';
import { MonthCalendar } from './MonthCalendar';
import { nowInBenin } from './times';

interface Props {
  onConfirm: (days: Stamp[]) => void;
  onClose: () => void;
}

export const CalendarDialog = observer(({ onConfirm, onClose }: Props) => {
  const [days, setDays] = useState<Stamp[]>([]);
  // Whole months, from this one on.
  const [{ year, month }] = useState(nowInBenin);
  const toggle = (day: Stamp) => {
    const others = days.filter(other => !other.sameDay(day));
    setDays(others.length < days.length ? others : [...days, day]);
  };
  const confirm = () => {
    onConfirm(days);
    onClose();
  };
  return (
    <BottomSheet fixed outside back label={t('Sélection des dates')} className={css.sheet} onClose={onClose}>
      <SheetHead title={t('Sélection des dates')} onClose={onClose}>
        <p role="status">
          {days.length ? t('{count} dates sélectionnées', { count: days.length }) : t('Sélectionnez vos dates')}
        </p>
      </SheetHead>
      <MonthCalendar
        first={Stamp.of(year, month, 1)}
        last={Stamp.of(year, month + 12, 0)}
        start={Stamp.of(year, month, 1)}
        weekLocale="fr-FR"
        isChosen={day => days.some(chosen => chosen.sameDay(day))}
        onChoose={toggle}
      />
      <Button wide disabled={days.length === 0} onClick={confirm}>
        {t('Confirmer')}
      </Button>
    </BottomSheet>
  );
});
