// Reports what is wrong with a trip or with somebody on the platform.
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';
import { Column } from '../../../ui/pages/Column';
import { useOwnState } from '../../../ui/pages/Frame';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { TopBar } from '../../../ui/pages/TopBar';
import css from './SignalTravel.module.css';
import { _SignalTravelState } from './SignalTravel.state';

export default observer(({ page }: ScreenProps<'SignalTravel'>) => {
  const state = useOwnState(_SignalTravelState, page);
  return (
    <ConnectionGuard>
      <main>
        <TopBar title={t('Signalement')} onBack={nav.back} />
        <Column className={css.form}>
          <Field entry={state.explanation} label={t('Expliquez-nous :')} lines={6} />
          <fieldset className={css.reasons} aria-label={t('Signalement')}>
            {state.reasons.map(reason => (
              <label key={reason}>
                <input
                  type="radio"
                  name="reason"
                  checked={state.reason === reason}
                  onChange={() => state.choose(reason)}
                />
                {reason}
              </label>
            ))}
          </fieldset>
          <Button wide disabled={state.isSending} onClick={() => void state.send()}>
            {t('Signaler')}
          </Button>
        </Column>
      </main>
    </ConnectionGuard>
  );
});
