// What the first step of the identity form must hold before the second one, wherever the form stands.
import type { Entry } from '../../flow/entry';
import type { Tone } from '../../flow/messages';
import { refuse } from '../../flow/refuse';
import { EmailValidator } from '../../lib/email';
import { t } from '../../lib/translation';
import type { ProfilIdentityStore } from './ProfilIdentityStore';

export type Check = readonly [entry: Entry, isGood: unknown, fault: string];

/** Leads the driver to the first that is not good, and tells whether all are. */
export function areGood(checks: readonly Check[], tone?: Tone): boolean {
  const wrong = checks.find(([, isGood]) => !isGood);
  if (wrong) refuse(wrong[0], wrong[2], tone);
  return !wrong;
}

/** Judged as typed: a text of blanks is none that is missing. */
export const identityChecks = (form: ProfilIdentityStore, isEmailNeeded: boolean): Check[] => {
  const { email } = form;
  return [
    [form.lastname, form.lastname.text, t('Veuillez indiquer votre nom')],
    [form.firstname, form.firstname.text, t('Veuillez indiquer votre prénom')],
    [email, email.text || !isEmailNeeded, t('Veuillez indiquer votre email')],
    [email, !email.text || EmailValidator.validate(email.text), t('Veuillez indiquer un email correct')],
    [form.phone.number, form.phone.number.text, t('Veuillez indiquer votre téléphone')],
    [form.birthday, form.birthday.text, t('Veuillez indiquer votre date de naissance')],
  ];
};
