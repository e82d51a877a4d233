// The panel in which the driver turns to a date, however far away.
import { observer } from 'mobx-react-lite';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import { Button } from './Button';
import css from './CustomDatePicker.module.css';
import { _CustomDatePickerState } from './CustomDatePicker.state';
import { useOwnState } from '../pages/Frame';
import { Wheel } from './Wheel';

const monthLabels = ['jan.', 'fév.', 'mars', 'avr.', 'mai', 'juin', 'juil.', 'août', 'sept.', 'oct.', 'nov.', 'déc.'];
/** Whole, in French. */
export const monthNames = () =>
  monthLabels.map((_, index) => Stamp.of(2026, index + 1, 1).format('fr-FR', { month: 'long' }));

interface Props {
  firstDate: Stamp;
  initialDate: Stamp;
  lastDate: Stamp;
  history?: boolean;
  onConfirm: (date: Stamp) => void;
  onCancel: () => void;
}

interface WheelsProps {
  state: _CustomDatePickerState;
  months: readonly string[];
  labels?: readonly [day: string, month: string, year: string];
}

export const DateWheels = observer(({ state, months, labels: [day, month, year] = names() }: WheelsProps) => {
  const { selectedDate, days, years } = state;
  const wheels = [
    { label: day, items: days, at: state.day, chosen: selectedDate.day - 1, onPass: state.turnDay },
    { label: month, items: months, at: state.month, chosen: selectedDate.month - 1, onPass: state.turnMonth },
    { label: year, items: years, at: state.year, chosen: state.selectedYear, onPass: state.turnYear },
  ];
  return (
    <div className={css.wheels}>
      {wheels.map(wheel => (
        <div key={wheel.label}>
          <p>{wheel.label}</p>
          <Wheel {...wheel} />
        </div>
      ))}
    </div>
  );
});
const names = () => [t('Jour'), t('Mois'), t('Année')] as const;

export const CustomDatePicker = observer((given: Props) => {
  const { firstDate, initialDate, lastDate, history = false, onConfirm, onCancel } = given;
  const state = useOwnState(_CustomDatePickerState, firstDate, initialDate, lastDate, history);
  return (
    <div className={css.panel} role="dialog" aria-modal aria-label={t('Sélectionner une date')}>
      <h2>{t('Sélectionner une date')}</h2>
      <DateWheels state={state} months={history ? monthNames() : monthLabels} />
      <footer>
        <Button look="text" onClick={onCancel}>
          {t('Annuler')}
        </Button>
        <Button onClick={() => onConfirm(state.selectedDate)}>{t('Confirmer')}</Button>
      </footer>
    </div>
  );
});
