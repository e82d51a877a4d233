// Five boxes for the code, and how long it still holds.
import { Timer } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import css from './ModernVerificationStep.module.css';
import type { _ModernVerificationStepState } from './ModernVerificationStep.state';

export const ModernVerificationStep = observer(({ state }: { state: _ModernVerificationStepState }) => {
  const boxes = useRef<(HTMLInputElement | null)[]>([]);
  const type = (box: number, text: string) => boxes.current[state.type(box, text)]?.focus();
  useEffect(() => boxes.current[state.next]?.focus(), [state, state.round]);
  return (
    <div className={css.step}>
      <h2>{t('Entrez le code de vérification')}</h2>
      <div className={css.boxes}>
        {state.digits.map((digit, box) => (
          <input
            key={box}
            ref={input => void (boxes.current[box] = input)}
            type="text"
            inputMode="numeric"
            maxLength={1}
            autoComplete="off"
            aria-label={t('Chiffre {number}', { number: box + 1 })}
            value={digit}
            // Unlike a change, this also tells a digit that is typed over itself.
            onInput={event => type(box, event.currentTarget.value)}
            onFocus={event => event.currentTarget.select()}
            onClick={event => event.currentTarget.select()}
          />
        ))}
      </div>
      {state.secondsLeft ? (
        <p className={css.time}>
          <Timer aria-hidden />
          {t('Code expire dans: {time}', { time: state.timeLeft })}
        </p>
      ) : (
        <Button look="text" onClick={state.resend}>
          {t('Renvoyer le code')}
        </Button>
      )}
    </div>
  );
});
