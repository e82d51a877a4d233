// Where the driver writes the next message of a conversation; the button that sends it comes with the first letter.
import { Send } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './Composer.module.css';

interface Props {
  text: string;
  hint: string;
  onType: (text: string) => void;
  onSend: () => unknown;
  /** The last one is still on its way. */
  isSending?: boolean;
}

export const Composer = observer(({ text, hint, onType, onSend, isSending = false }: Props) => (
  <div className={css.writing}>
    <input
      value={text}
      aria-label={hint}
      placeholder={hint}
      enterKeyHint="send"
      autoComplete="off"
      onChange={event => onType(event.currentTarget.value)}
      // The keyboard's own key only puts it away.
      onKeyDown={event => event.key === 'Enter' && event.currentTarget.blur()}
    />
    {text.trim() && (
      <button
        type="button"
        aria-label={t('Envoyer')}
        disabled={isSending}
        // The keyboard stays open for the next one.
        onMouseDown={event => event.preventDefault()}
        onClick={() => onSend()}
      >
        <Send aria-hidden />
      </button>
    )}
  </div>
));
