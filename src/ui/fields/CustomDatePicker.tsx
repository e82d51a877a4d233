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
const monthNames = () => monthLabels.map((_, index) => Stamp.of(2026, index + 1, 1).format('fr-FR', { month: 'long' }));

interface Props {
  firstDate: Stamp;
  initialDate: Stamp;
  lastDate: Stamp;
  history?: boolean;
  onConfirm: (date: Stamp) => void;
  onCancel: () => void;
}

export const CustomDatePicker = observer((given: Props) => {
  const { firstDate, initialDate, lastDate, history = false, onConfirm, onCancel } = given;
  const state = useOwnState(_CustomDatePickerState, firstDate, initialDate, lastDate, history);
  const { selectedDate, days, years } = state;
  const wheels = [
    { label: t('Jour'), items: days, at: state.day, chosen: selectedDate.day - 1, onPass: state.turnDay },
    {
      label: t('Mois'),
      items: history ? monthNames() : monthLabels,
      at: state.month,
      chosen: selectedDate.month - 1,
      onPass: state.turnMonth,
    },
    { label: t('Année'), items: years, at: state.year, chosen: state.selectedYear, onPass: state.turnYear },
  ];
  return (
    <div className={css.panel} role="dialog" aria-modal aria-label={t('Sélectionner une date')}>
      <h2>{t('Sélectionner une date')}</h2>
      <div className={css.wheels}>
        {wheels.map(wheel => (
          <div key={wheel.label}>
            <p>{wheel.label}</p>
            <Wheel {...wheel} />
          </div>
        ))}
      </div>
      <footer>
        <Button look="text" onClick={onCancel}>
          {t('Annuler')}
        </Button>
        <Button onClick={() => onConfirm(selectedDate)}>{t('Confirmer')}</Button>
      </footer>
    </div>
  );
});
