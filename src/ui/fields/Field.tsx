// A labelled text field for an entry: its fault below it, the cursor kept while the text is rewritten.
// In a form it needs no `enterKeyHint`: without one the keyboard leads to the next field, with one it submits at once.
import { Eye, EyeOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useId, useRef, useState, type ChangeEvent, type InputHTMLAttributes, type ReactNode } from 'react';
import type { Entry } from '../../flow/entry';
import { t } from '../../lib/translation';
import css from './Field.module.css';

interface Props extends Omit<InputHTMLAttributes<HTMLInputElement>, 'value' | 'onChange'> {
  entry: Entry;
  label: string;
  /** Something in front of the text: an icon, or the button for the dialling code. */
  before?: ReactNode;
  /** For a longer text, which takes so many lines. */
  lines?: number;
}

/** The keyboard neither changes nor learns a password that the driver makes readable. */
const asTyped = { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false };

export const Field = observer(({ entry, label, before, lines, type = 'text', ...rest }: Props) => {
  const input = useRef<HTMLInputElement>(null);
  const id = useId();
  const [readable, setReadable] = useState(false);
  const secret = type === 'password';
  // Both take the same attributes here.
  const Box = (lines ? 'textarea' : 'input') as 'input';

  // What was shown before this field was drawn has had its time.
  const shown = useRef(entry.shown);
  useEffect(() => {
    if (entry.shown === shown.current) return;
    shown.current = entry.shown;
    input.current?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    input.current?.focus({ preventScroll: true });
  }, [entry.shown]);

  // As long as the keyboard is at a word it writes all of it anew with each letter: in a text that changes beneath it, letters
  // would stand twice.
  const [unfinished, setUnfinished] = useState<{ box: string; text: string }>();
  const rewrite = (box: HTMLInputElement) => {
    setUnfinished(undefined);
    if (box.value === entry.text) return;
    const after = box.value.length - (box.selectionStart ?? 0);
    box.value = entry.text;
    const at = Math.max(0, entry.text.length - after);
    box.setSelectionRange(at, at);
  };
  const change = ({ currentTarget: box, nativeEvent }: ChangeEvent<HTMLInputElement>) => {
    entry.type(box.value);
    if ((nativeEvent as InputEvent).isComposing) setUnfinished({ box: box.value, text: entry.text });
    else rewrite(box);
  };

  return (
    <div className={css.field} data-faulty={entry.fault !== undefined || undefined}>
      <label htmlFor={id}>{label}</label>
      <div className={css.box}>
        {before}
        <Box
          {...(secret && asTyped)}
          {...rest}
          ref={input}
          id={id}
          {...(lines ? { rows: lines } : { type: secret && readable ? 'text' : type })}
          // What has come from elsewhere meanwhile is newer than the word.
          value={unfinished?.text === entry.text ? unfinished.box : entry.text}
          onChange={change}
          onCompositionEnd={event => rewrite(event.currentTarget)}
          aria-invalid={entry.fault !== undefined}
          aria-describedby={`${id}-fault`}
        />
        {secret && (
          <button
            type="button"
            className={css.eye}
            aria-label={readable ? t('Masquer le mot de passe') : t('Afficher le mot de passe')}
            // The cursor stays in the text, and the keyboard open.
            onMouseDown={event => event.preventDefault()}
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
