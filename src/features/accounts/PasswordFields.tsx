// The fields of a password, with what password managers need to keep it.
import { Check, LockKeyhole, X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Entry } from '../../flow/entry';
import { t } from '../../lib/translation';
import { Field } from '../../ui/fields/Field';
import type { NewPassword } from './NewPassword';
import css from './PasswordFields.module.css';

interface FieldProps {
  entry: Entry;
  label: string;
  autoComplete?: 'new-password' | 'current-password';
}
export const PasswordField = (props: FieldProps) => (
  <Field
    type="password"
    placeholder="••••••••"
    autoComplete="new-password"
    before={<LockKeyhole aria-hidden />}
    {...props}
  />
);

/** Tells password managers whose password the form sets. */
export const AccountName = ({ phone }: { phone: string | undefined }) => (
  <input type="text" name="username" autoComplete="username" value={phone ?? ''} readOnly hidden />
);

/** The rules as they are kept while the driver types; nothing before that. */
export const RulesPanel = observer(({ password }: { password: NewPassword }) =>
  password.text ? (
    <ul className={css.rules}>
      {password.rules.map(rule => (
        <li key={rule.name()} data-kept={password.keeps(rule)}>
          {password.keeps(rule) ? (
            <Check role="img" aria-label={t('Respecté')} />
          ) : (
            <X role="img" aria-label={t('Non respecté')} />
          )}
          {rule.name()}
        </li>
      ))}
    </ul>
  ) : null,
);
