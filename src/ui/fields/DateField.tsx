// A date as "05/03/2025", chosen on a sheet with three turning wheels.
import { CalendarDays } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState, type ReactNode } from 'react';
import type { Entry } from '../../flow/entry';
import { fullDay, readFullDay } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { BottomSheet } from '../pages/BottomSheet';
import { useOwnState } from '../pages/Frame';
import { SheetHead } from '../pages/SheetHead';
import { Button } from './Button';
import { _CustomDatePickerState } from './CustomDatePicker.state';
import { DateWheels, monthNames } from './CustomDatePicker';
import css from './DateField.module.css';
import { Field } from './Field';

interface SheetProps {
  title: string;
  from: string;
  /** The last year on the wheel, counted from this one; the first is a hundred years ago. */
  ahead?: number;
  about?: (date: Stamp) => ReactNode;
  onConfirm: (text: string) => void;
  onClose: () => void;
}

const DateSheet = observer(({ title, from, ahead = 0, about, onConfirm, onClose }: SheetProps) => {
  const [{ first, initial, last }] = useState(() => {
    const today = Stamp.local().startOfDay();
    const newYear = (years: number) => Stamp.of(today.year + years, 1, 1);
    return { first: newYear(-100), initial: readFullDay(from) ?? today, last: newYear(ahead) };
  });
  const state = useOwnState(_CustomDatePickerState, first, initial, last);
  return (
    <BottomSheet onClose={onClose} label={title} className={css.sheet}>
      <SheetHead title={title} onClose={onClose} />
      {about?.(state.selectedDate)}
      <DateWheels state={state} months={monthNames()} labels={['Jour', 'Mois', 'Année']} />
      <div className={css.buttons}>
        <Button look="plain" onClick={onClose}>
          Annuler
        </Button>
        <Button
          onClick={() => {
            onConfirm(fullDay(state.selectedDate));
            onClose();
          }}
        >
          Confirmer
        </Button>
      </div>
    </BottomSheet>
  );
});

interface Props extends Pick<SheetProps, 'title' | 'about' | 'ahead'> {
  entry: Entry;
  label: string;
  /** Where the wheels stand at first, if not at the field's own date. */
  from?: string | undefined;
}

export const DateField = observer(({ entry, label, from = entry.text, ...sheet }: Props) => {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Field
        entry={entry}
        label={label}
        placeholder="JJ/MM/AAAA"
        readOnly
        before={<CalendarDays className={css.icon} aria-hidden />}
        onClick={() => setOpen(true)}
      />
      {isOpen && <DateSheet {...sheet} from={from} onConfirm={entry.type} onClose={() => setOpen(false)} />}
    </>
  );
});
