// What the first step of the identity form must hold before the second one, wherever the form stands.
import type { Entry } from '../../flow/entry';
import { EmailValidator } from '../../lib/email';
import { t } from '../../lib/translation';
import type { ProfilIdentityStore } from './ProfilIdentityStore';

export type Check = readonly [entry: Entry, isGood: unknown, fault: string];

export const firstFault = (checks: readonly Check[]): Check | undefined => checks.find(([, isGood]) => !isGood);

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
