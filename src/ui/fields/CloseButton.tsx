// The × with which a sheet is closed.
import { X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './CloseButton.module.css';

interface Props {
  disabled?: boolean | undefined;
  className?: string | undefined;
  onClick: () => void;
}

export const CloseButton = observer(({ disabled, className = '', onClick }: Props) => (
  <button
    type="button"
    className={`${css.close} ${className}`}
    aria-label={t('Fermer')}
    disabled={disabled}
    onClick={onClick}
  >
    <X aria-hidden />
  </button>
));
