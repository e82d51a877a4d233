// What the steps of password recovery have in common: the way of the code, and how a refusal is told.
import { telling } from '../../flow/errors';
import { t } from '../../lib/translation';

export type RecoveryMode = 'WhatsApp' | 'SMS';

export const modeOnWire = { WhatsApp: 'whatsapp', SMS: 'sms' } as const;

/** Shows the platform's own sentence; one that explains what to do stands longer. */
export const tellFailure = (...long: number[]) =>
  telling({ explained: 'all', otherwise: t('Une erreur est survenue. Veuillez réessayer.'), long });
