// The entry of a phone number: the country's flag and dialling code open the list of countries, the number stands beside.
import { ChevronDown } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState, type InputHTMLAttributes } from 'react';
import type { PhoneEntry } from '../../flow/phone-entry';
import { t } from '../../lib/translation';
import { CountryPickerDialog, Flag } from './CountryPicker';
import { Field } from './Field';
import css from './PhoneField.module.css';

interface Props extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange' | 'type'> {
  phone: PhoneEntry;
  label?: string;
}

export const PhoneField = observer(({ phone, label = t('Numéro de téléphone'), ...rest }: Props) => {
  const [picking, setPicking] = useState(false);
  return (
    <>
      <Field
        // The browser fills it in with its dialling code, by which the entry picks the country.
        autoComplete="tel"
        {...rest}
        type="tel"
        entry={phone.number}
        label={label}
        before={
          <button
            type="button"
            className={css.code}
            aria-label={`${t('Choisir votre indicatif')} (${phone.indicatif})`}
            onClick={() => setPicking(true)}
          >
            {phone.country && <Flag country={phone.country} />}
            {phone.indicatif}
            <ChevronDown aria-hidden />
          </button>
        }
      />
      {picking && <CountryPickerDialog onPick={phone.pick} onClose={() => setPicking(false)} />}
    </>
  );
});
