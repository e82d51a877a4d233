// Eight questions on how the driver travels, each answered by one tap.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { questions, steps } from '../../../lib/travel-preferences';
import { Button } from '../../../ui/fields/Button';
import { useOwnState } from '../../../ui/pages/Frame';
import { Logo } from '../../../ui/pages/Logo';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { AnswerPicture } from './AnswerPicture';
import css from './PreferencesUpdaterPage.module.css';
import { _PreferencesUpdaterPageState } from './PreferencesUpdaterPage.state';

const Question = observer(({ state }: { state: _PreferencesUpdaterPageState }) => {
  const { asked, isSaved } = state;
  const { text, answers } = questions[asked];
  return (
    <section className={css.question}>
      <h1>
        <AnswerPicture asked={asked} />
        {t(text)}
      </h1>
      <div className={css.answers}>
        {Object.entries(answers).map(
          ([answer, { label }]) =>
            label && (
              <button key={answer} type="button" disabled={isSaved} onClick={() => state.answer(answer)}>
                <span className={css.badge}>
                  <AnswerPicture asked={asked} answer={answer} />
                </span>
                {t(label)}
              </button>
            ),
        )}
      </div>
    </section>
  );
});

export default observer(({ page }: ScreenProps<'PreferencesUpdaterPage'>) => {
  const state = useOwnState(_PreferencesUpdaterPageState, page);
  const step = state.currentPage + 1;
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <header className={css.head}>
          <Logo className={css.logo} />
          <progress value={step} max={steps.length} aria-hidden />
          <p>
            Étape {step} sur {steps.length}
          </p>
        </header>
        {/* Each question under a key of its own: a hasty second tap answers none. */}
        <Question key={step} state={state} />
        <Button look="text" onClick={state.leave}>
          {t('Retourner au menu principal')}
        </Button>
      </main>
    </ConnectionGuard>
  );
});
