// The new password of a reset, with everything that it must contain in view.
import { Check } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import css from './ModernPasswordStep.module.css';
import type { NewPassword } from './NewPassword';
import { AccountName, PasswordField } from './PasswordFields';

interface Props {
  password: NewPassword;
  telephone: string;
  onConfirm: () => void;
}

export const ModernPasswordStep = observer(({ password, telephone, onConfirm }: Props) => (
  <Form submit={onConfirm}>
    <AccountName phone={telephone} />
    <PasswordField entry={password.entry} label={t('Mot de passe')} />
    <PasswordField entry={password.confirmation} label={t('Confirmer le mot de passe')} />
    <section className={css.rules}>
      <h2>{t('Le mot de passe doit contenir:')}</h2>
      <ul>
        {password.rules.map(rule => (
          <li key={rule.name()} data-kept={password.keeps(rule)}>
            <span>{password.keeps(rule) && <Check role="img" aria-label={t('Respecté')} />}</span>
            {rule.name()}
          </li>
        ))}
      </ul>
    </section>
    <Button type="submit" wide>
      {t('Confirmer')}
    </Button>
  </Form>
));
