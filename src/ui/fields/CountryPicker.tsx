// The dialog in which the driver picks the country of a dialling code.
import { useState } from 'react';
import { getFlagImageAssetPath, searchCountries, type Country } from '../../lib/countries';
import { t } from '../../lib/translation';
import css from './CountryPicker.module.css';
import shade from '../pages/Dialogs.module.css';
import { Layer } from '../pages/Frame';
import { SearchField } from './SearchField';

export const Flag = ({ country }: { country: Country }) => (
  <img className={css.flag} src={getFlagImageAssetPath(country.isoCode)} alt="" loading="lazy" />
);

interface Props {
  onPick: (country: Country) => void;
  onClose: () => void;
}

export function CountryPickerDialog({ onPick, onClose }: Props) {
  const [text, search] = useState('');
  const found = searchCountries(text);
  const pick = (country: Country) => {
    onPick(country);
    onClose();
  };
  return (
    <Layer back={onClose}>
      <div className={shade.shade} onClick={event => event.target === event.currentTarget && onClose()}>
        <div className={css.panel} role="dialog" aria-modal aria-label={t('Choisir votre indicatif')}>
          <h2>{t('Choisir votre indicatif')}</h2>
          <SearchField label={t('Rechercher...')} text={text} onChange={search} />
          {found.length > 0 ? (
            <ul>
              {found.map(country => (
                <li key={country.isoCode}>
                  <button type="button" onClick={() => pick(country)}>
                    <Flag country={country} />
                    <span className={css.code}>+{country.phoneCode}</span>
                    <span>{country.name}</span>
                  </button>
                </li>
              ))}
            </ul>
          ) : (
            <p className={css.none}>No country found.</p>
          )}
        </div>
      </div>
    </Layer>
  );
}
