// A form about a vehicle that asks in two steps; whoever shows it draws the fields of each.
import { observer } from 'mobx-react-lite';
import { useEffect, useRef, type ReactNode } from 'react';
import { t } from '../../lib/translation';
import { Button, ButtonRow } from './Button';
import { Form } from './Form';
import css from './TwoSteps.module.css';

type Step = 1 | 2;

interface Props {
  title: string;
  currentStep: Step;
  isLocked?: boolean | undefined;
  /** Leads on from a step whose fields are good. */
  go: () => void;
  /** Without it there is no way back from this step. */
  back: (() => void) | undefined;
  /** Whether the way back is grey, and not green. */
  isBackPlain?: boolean;
  notice?: ReactNode;
  children: ReactNode;
}

const Steps = observer(({ current }: { current: Step }) => (
  <ol className={css.steps}>
    {[t('Informations de base'), t('Détails supplémentaires')].map((title, index) => (
      <li key={title} data-reached={index < current} aria-current={index + 1 === current ? 'step' : undefined}>
        <span>{index + 1}</span>
        {title}
      </li>
    ))}
  </ol>
));

export const TwoSteps = observer(
  ({ title, currentStep, isLocked = false, go, back, isBackPlain, notice, children }: Props) => {
    const main = useRef<HTMLElement>(null);
    // A new step begins at its top.
    useEffect(() => void main.current?.scrollTo(0, 0), [currentStep]);
    return (
      <main className={css.page} ref={main}>
        <h1>{title}</h1>
        <Steps current={currentStep} />
        {notice}
        <Form autoComplete="off" inert={isLocked} submit={go}>
          {children}
          <ButtonRow>
            {back && (
              <Button look={isBackPlain ? 'plain' : 'outline'} onClick={back}>
                {t('Retour')}
              </Button>
            )}
            <Button type="submit">{currentStep === 1 ? t('Suivant') : t('Valider')}</Button>
          </ButtonRow>
        </Form>
      </main>
    );
  },
);
