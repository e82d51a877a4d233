// The reset of a forgotten password, one step at a time.
import { Check } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { useLeaving } from '../../ui/pages/useLeaving';
import { useOwnState } from '../../ui/pages/Frame';
import { ModernPasswordStep } from './ModernPasswordStep';
import { ModernVerificationStep } from './ModernVerificationStep';
import { NewPassword } from './NewPassword';
import { RecoveryFrame } from './RecoveryFrame';
import css from './ResetPasswordStepsPage.module.css';
import { _ResetPasswordStepsPageState } from './ResetPasswordStepsPage.state';

const Progress = ({ isVerified }: { isVerified: boolean }) => (
  <div className={css.progress} data-verified={isVerified}>
    <span className={css.circle}>{isVerified ? <Check aria-hidden /> : 1}</span>
    <span className={css.connector} />
    <span className={css.circle}>2</span>
    <p>{t('Vérification')}</p>
    <p>{t('Mot de passe')}</p>
  </div>
);

export default observer(({ page }: ScreenProps<'ResetPasswordStepsPage'>) => {
  const state = useOwnState(_ResetPasswordStepsPageState, page);
  const { items, leaving } = useLeaving([state.step], 600);
  const isVerified = state.step instanceof NewPassword;
  const { mode, telephone } = page.needs;
  const head = isVerified
    ? { title: t('Nouveau mot de passe'), line: t('Créez un nouveau mot de passe sécurisé') }
    : { title: t('Vérification'), line: t('Un code a été envoyé par {mode}', { mode }) };
  return (
    <RecoveryFrame
      onBack={state.goToPreviousStep}
      head={
        <>
          <h1>{head.title}</h1>
          <p>{head.line}</p>
        </>
      }
    >
      <div className={css.body}>
        <Progress isVerified={isVerified} />
        <div className={css.steps} data-forward={isVerified}>
          {[...leaving, ...items].map(step => (
            <div
              key={step instanceof NewPassword ? 'password' : 'verification'}
              inert={leaving.includes(step)}
              data-leaving={leaving.includes(step) || undefined}
            >
              {step instanceof NewPassword ? (
                <ModernPasswordStep password={step} telephone={telephone} onConfirm={() => void state.confirm(step)} />
              ) : (
                <ModernVerificationStep state={step} />
              )}
            </div>
          ))}
        </div>
      </div>
    </RecoveryFrame>
  );
});
