// A labelled text field for an entry: its fault below it, the cursor kept while the text is rewritten.
import { Eye, EyeOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useId, useRef, useState, type ChangeEvent, type InputHTMLAttributes, type ReactNode } from 'react';
import type { Entry } from '../flow/entry';
import { t } from '../lib/translation';
import css from './Field.module.css';

interface Props extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  entry: Entry;
  label: string;
  /** Something in front of the text: an icon, or the button for the dialling code. */
  before?: ReactNode;
}

export const Field = observer(({ entry, label, before, type = 'text', ...rest }: Props) => {
  const input = useRef<HTMLInputElement>(null);
  const id = useId();
  const [readable, setReadable] = useState(false);
  const secret = type === 'password';

  useEffect(() => {
    if (!entry.shown) return;
    input.current?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    input.current?.focus({ preventScroll: true });
  }, [entry.shown]);

  const change = ({ currentTarget: box }: ChangeEvent<HTMLInputElement>) => {
    const after = box.value.length - (box.selectionStart ?? 0);
    entry.type(box.value);
    if (box.value === entry.text) return;
    box.value = entry.text;
    const at = Math.max(0, entry.text.length - after);
    box.setSelectionRange(at, at);
  };

  return (
    <div className={css.field} data-faulty={entry.fault !== undefined || undefined}>
      <label htmlFor={id}>{label}</label>
      <div className={css.box}>
        {before}
        <input
          {...rest}
          ref={input}
          id={id}
          type={secret && readable ? 'text' : type}
          value={entry.text}
          onChange={change}
          aria-invalid={entry.fault !== undefined}
          aria-describedby={`${id}-fault`}
        />
        {secret && (
          <button
            type="button"
            className={css.eye}
            aria-label={readable ? t('Masquer le mot de passe') : t('Afficher le mot de passe')}
            onClick={() => setReadable(!readable)}
          >
            {readable ? <EyeOff /> : <Eye />}
          </button>
        )}
      </div>
      <p id={`${id}-fault`} className={css.fault} role="alert">
        {entry.fault}
      </p>
    </div>
  );
});
