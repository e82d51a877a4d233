// What the steps of password recovery have in common: the way of the code, and how a refusal is told.
import { HttpFailure } from '../../data/http';
import { showMessage } from '../../flow/messages';
import { t, translation } from '../../lib/translation';

/** The channel of the code, as it is shown. */
export type RecoveryMode = 'WhatsApp' | 'SMS';

export const modeOnWire = { WhatsApp: 'whatsapp', SMS: 'sms' } as const;

/** Shows the platform's own sentence; one that explains what to do stands longer. */
export const tellFailure =
  (...explained: number[]) =>
  (error: unknown): Promise<void> => {
    console.warn(String(error));
    const { said, status } = error instanceof HttpFailure ? error : {};
    const text = said ? translation.find(said) : t('Une erreur est survenue. Veuillez réessayer.');
    return showMessage(text, 'error', status && explained.includes(status) ? 5 : 3);
  };
