// A labelled list of which the driver chooses one text, or one of yes and no.
import { ChevronDown } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useId } from 'react';
import type { Entry } from '../../flow/entry';
import { t } from '../../lib/translation';
import css from './ChoiceField.module.css';
import field from './Field.module.css';

interface ChoiceProps {
  entry: Pick<Entry, 'text' | 'type'>;
  label: string;
  choices: readonly string[];
  /** Stands there while the entry holds none of the choices. */
  hint?: string;
}

export const ChoiceField = observer(({ entry, label, choices, hint = '' }: ChoiceProps) => {
  const id = useId();
  return (
    <div className={field.field}>
      <label htmlFor={id}>{label}</label>
      <div className={`${field.box} ${css.list}`}>
        <select
          id={id}
          value={choices.includes(entry.text) ? entry.text : ''}
          onChange={event => entry.type(event.currentTarget.value)}
        >
          <option value="" disabled hidden>
            {hint}
          </option>
          {choices.map(choice => (
            <option key={choice}>{choice}</option>
          ))}
        </select>
        <ChevronDown aria-hidden />
      </div>
    </div>
  );
});

interface YesNoProps {
  label: string;
  value: boolean;
  onChoose: (value: boolean) => void;
}

export const YesNoField = observer(({ label, value, onChoose }: YesNoProps) => {
  const name = useId();
  return (
    <fieldset className={`${field.field} ${css.group}`}>
      <legend>{label}</legend>
      <div className={`${field.box} ${css.ways}`}>
        {[true, false].map(way => (
          <label key={String(way)}>
            <input type="radio" name={name} checked={value === way} onChange={() => onChoose(way)} />
            {way ? t('Oui') : t('Non')}
          </label>
        ))}
      </div>
    </fieldset>
  );
});
