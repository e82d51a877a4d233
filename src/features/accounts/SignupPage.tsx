// The sign-up wizard: phone number, identity, then password and terms.
import { Check } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Button, ButtonRow } from '../../ui/fields/Button';
import { Field } from '../../ui/fields/Field';
import { Form } from '../../ui/fields/Form';
import type { ScreenProps } from '../../ui/pages/Pages';
import { useOwnState } from '../../ui/pages/Frame';
import { PhoneField } from '../../ui/fields/PhoneField';
import { AccountFrame } from './AccountFrame';
import { AccountName, PasswordField, RulesPanel } from './PasswordFields';
import css from './SignupPage.module.css';
import { _SignupPageState } from './SignupPage.state';
import { TermsDialog } from './TermsDialog';

const titles = () => [t('Téléphone'), t('Informations'), t('Sécurité')];

interface StepProps {
  state: _SignupPageState;
}
const Progress = observer(({ state }: StepProps) => {
  const { currentStep } = state;
  const list = useRef<HTMLOListElement>(null);
  // A new step begins at its top.
  useEffect(() => void list.current?.scrollIntoView({ block: 'nearest' }), [state.currentStep]);
  return (
    <ol className={css.progress} ref={list}>
      {titles().map((title, index) => {
        const number = index + 1;
        const place = number < currentStep ? 'done' : number === currentStep ? 'current' : 'later';
        return (
          <li key={title} data-state={place} aria-current={place === 'current' ? 'step' : undefined}>
            <span className={css.circle}>{place === 'done' ? <Check aria-hidden /> : number}</span>
            {title}
          </li>
        );
      })}
    </ol>
  );
});

const Buttons = ({ state }: StepProps) => (
  <ButtonRow>
    <Button look="outline" onClick={state.goToPrevStep}>
      {t('Retour')}
    </Button>
    <Button type="submit">{t('Suivant')}</Button>
  </ButtonRow>
);
const Footer = () => (
  <button type="button" className={css.footer} onClick={() => void nav.push('LoginPage', {}, 'slide')}>
    {t('Vous avez un compte ? ')}
    <strong>{t('Connectez-vous')}</strong>
  </button>
);

const PhoneStep = observer(({ state }: StepProps) => (
  <>
    <Form className={css.step} submit={state.submitPhone}>
      <PhoneField phone={state.phone} />
      <Button type="submit" wide>
        {t('Suivant')}
      </Button>
    </Form>
    <Footer />
  </>
));

const InfoStep = observer(({ state }: StepProps) => (
  <Form className={css.step} submit={state.submitInfo}>
    <Field
      entry={state.name}
      label={t('Nom')}
      placeholder={t('Entrez votre nom')}
      autoComplete="family-name"
      autoCapitalize="none"
    />
    <Field
      entry={state.firstname}
      label={t('Prénom')}
      placeholder={t('Entrez votre prénom')}
      autoComplete="given-name"
      autoCapitalize="none"
    />
    <Field
      entry={state.email}
      label={t('Email')}
      placeholder={t('Entrez votre email')}
      type="email"
      autoComplete="email"
    />
    <Buttons state={state} />
  </Form>
));

const SecurityStep = observer(({ state }: StepProps) => (
  <>
    <Form className={css.step} submit={state.submitPassword}>
      <AccountName phone={state.phone.number.text} />
      <PasswordField entry={state.password.entry} label={t('Mot de passe')} />
      <RulesPanel password={state.password} />
      <PasswordField entry={state.password.confirmation} label={t('Confirmer le mot de passe')} />
      <Buttons state={state} />
    </Form>
    <Footer />
  </>
));

const steps = { 1: PhoneStep, 2: InfoStep, 3: SecurityStep };

export default observer(({ page }: ScreenProps<'SignupPage'>) => {
  const state = useOwnState(_SignupPageState, page);
  const Current = steps[state.currentStep];
  return (
    <AccountFrame>
      <Progress state={state} />
      <Current state={state} />
      {state.isReadingTerms && <TermsDialog state={state} />}
    </AccountFrame>
  );
});
