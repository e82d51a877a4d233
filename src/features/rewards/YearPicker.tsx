// A question for a year, from the platform's first one on.
import { useLayoutEffect, useRef } from 'react';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import { ModernDialog } from '../../ui/pages/ModernDialog';
import css from './YearPicker.module.css';

const FIRST = 2024;
const years = () => Array.from({ length: Stamp.local().year + 101 - FIRST }, (_, index) => FIRST + index);

interface Props {
  year: number;
  onChoose: (year: number) => void;
  onClose: () => void;
}

export function YearPicker({ year, onChoose, onClose }: Props) {
  const chosen = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => void chosen.current?.scrollIntoView({ block: 'center' }), []);
  return (
    <ModernDialog title={t('Veuillez sélectionner une année')} onClose={onClose}>
      <div className={css.years}>
        {years().map(each => (
          <button
            key={each}
            type="button"
            ref={each === year ? chosen : undefined}
            aria-pressed={each === year}
            onClick={() => onChoose(each)}
          >
            {each}
          </button>
        ))}
      </div>
    </ModernDialog>
  );
}
