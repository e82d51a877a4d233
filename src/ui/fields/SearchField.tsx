// The field above a list that is searched while the driver types.
import { Search } from 'lucide-react';
import css from './SearchField.module.css';

interface Props {
  label: string;
  text: string;
  onChange: (text: string) => void;
}

export const SearchField = ({ label, text, onChange }: Props) => (
  <label className={css.search}>
    <Search aria-hidden />
    <input
      type="text"
      enterKeyHint="search"
      autoComplete="off"
      autoCorrect="off"
      placeholder={label}
      aria-label={label}
      value={text}
      onChange={event => onChange(event.target.value)}
    />
  </label>
);
