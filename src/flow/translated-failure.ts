// Tells a failure in the language of the interface, also where only the platform's French explains it.
import { HttpFailure } from '../data/http';
import { textTranslator } from '../data/maps';
import { translation } from '../lib/translation';
import { failureText } from './errors';
import type { Rule } from './errors';
import { showMessage } from './messages';

/** For `act`. Without a translation the French stands. */
export const tellingTranslated =
  (rule: Rule, seconds = 3) =>
  async (error: unknown): Promise<void> => {
    console.warn(String(error));
    const text = failureText(error, rule);
    const isFrench = error instanceof HttpFailure && text === error.said;
    const isForeign = translation.language === 'en' && isFrench;
    await showMessage(isForeign ? await textTranslator(text).catch(() => text) : text, rule.tone ?? 'error', seconds);
  };
