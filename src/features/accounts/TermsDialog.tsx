// The terms of use over the whole sign-up page: they are accepted here, or nothing is sent.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Logo } from '../../ui/pages/Logo';
import { Layer, useOwnState } from '../../ui/pages/Frame';
import type { _SignupPageState } from './SignupPage.state';
import { Terms } from './Terms';
import { TermsReader } from './Terms.state';
import css from './TermsDialog.module.css';

export const TermsDialog = observer(({ state }: { state: _SignupPageState }) => {
  const reader = useOwnState(TermsReader);
  const title = t("Conditions générales d'utilisation");
  return (
    <Layer back={() => reader.back() || state.closeTerms()}>
      <div className={css.dialog} role="dialog" aria-modal aria-label={title}>
        <header className={css.header}>
          <Logo white />
          <h2>{title}</h2>
        </header>
        <Terms reader={reader} />
        <footer className={css.footer}>
          <label>
            <input
              type="checkbox"
              checked={state.userAgreed}
              onChange={event => state.agree(event.currentTarget.checked)}
            />
            {t("J'accepte les conditions d'utilisation")}
          </label>
          <Button look="outline" onClick={state.refuseTerms}>
            {t('Annuler')}
          </Button>
          <Button disabled={!state.userAgreed} onClick={state.acceptTerms}>
            {t('Accepter')}
          </Button>
        </footer>
      </div>
    </Layer>
  );
});
