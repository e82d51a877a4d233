// The field for an amount of money, with the usual amounts under it.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import type { AmountEntry } from '../../flow/amount-entry';
import css from './AmountField.module.css';

interface Props {
  amount: AmountEntry;
  label: string;
  hint: string;
  unit: string;
  /** Whether the unit comes first, with the amount in the middle, and the usual amounts name it, too. */
  isUnitRepeated?: boolean;
  /** Stands between the field and the usual amounts. */
  children?: ReactNode;
}

export const AmountField = observer(({ amount, label, hint, unit, isUnitRepeated = false, children }: Props) => (
  <div className={css.amount} data-wide={isUnitRepeated || undefined}>
    <label className={css.box}>
      <input
        inputMode="numeric"
        autoComplete="off"
        enterKeyHint="done"
        aria-label={label}
        placeholder={hint}
        value={amount.entry.text}
        onChange={event => amount.entry.type(event.currentTarget.value)}
        onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
      />
      <span>{unit}</span>
    </label>
    {children}
    <div className={css.presets}>
      {amount.presets.map(preset => (
        <button key={preset} type="button" aria-pressed={preset === amount.marked} onClick={() => amount.pick(preset)}>
          {preset}
          {isUnitRepeated && ` ${unit}`}
        </button>
      ))}
    </div>
  </div>
));
