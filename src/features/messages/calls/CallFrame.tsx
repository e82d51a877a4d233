// What both call screens show: the other side, the time that is left, and the buttons of a running call.
import { Mic, MicOff, Phone, PhoneOff, Volume1, Volume2 } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, type ReactNode } from 'react';
import { isActing } from '../../../flow/act';
import type { Page } from '../../../flow/page';
import { countdownText } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { Face } from '../../../ui/cards/Face';
import { useOwnState } from '../../../ui/pages/Frame';
import { Logo } from '../../../ui/pages/Logo';
import { Call } from './Call';
import css from './CallFrame.module.css';

interface ButtonProps {
  name: string;
  /** Written below the button, too. */
  isNamed?: boolean;
  look?: 'answer' | 'end';
  isPressed?: boolean;
  disabled?: boolean;
  onClick: () => void;
  children: ReactNode;
}
const CallButton = ({ name, isNamed, look, isPressed, children, ...rest }: ButtonProps) => (
  <button type="button" className={css.button} data-look={look} aria-label={name} aria-pressed={isPressed} {...rest}>
    <span>{children}</span>
    {isNamed && <b aria-hidden>{name}</b>}
  </button>
);

const CallCountdownTimer = observer(({ call: { remaining } }: { call: Call }) => (
  <time role="timer">{countdownText(remaining)}</time>
));

interface Props {
  page: Page<'VoiceCallScreen' | 'VoiceCallerScreen'>;
  isIncoming?: boolean;
}

export const CallFrame = observer(({ page, isIncoming = false }: Props) => {
  const call = useOwnState(Call, page, page.needs.call, isIncoming);
  useEffect(() => call.start(), [call]);
  const { isRunning, isMuted, isLoud, canBeLoud } = call;
  return (
    <main className={css.page}>
      <Logo className={css.logo} />
      <div className={css.party} data-ringing={!isRunning || undefined}>
        <Face className={css.face} address={call.picture} />
        <h1>{call.name}</h1>
        <p role="status">
          {isRunning ? <CallCountdownTimer call={call} /> : isIncoming ? t('Appel entrant...') : t('Appel sortant...')}
        </p>
      </div>
      {isIncoming && !isRunning ? (
        <div key="ringing" className={css.buttons}>
          <CallButton
            name={t('Décrocher')}
            isNamed
            look="answer"
            disabled={isActing(page, 'answer')}
            onClick={() => void call.answer()}
          >
            <Phone aria-hidden />
          </CallButton>
          <CallButton name={t('Raccrocher')} isNamed look="end" onClick={call.hangUp}>
            <PhoneOff aria-hidden />
          </CallButton>
        </div>
      ) : (
        <div key="talking" className={css.buttons}>
          <CallButton name={t('Couper le micro')} isPressed={isMuted} onClick={call.mute}>
            {isMuted ? <MicOff aria-hidden /> : <Mic aria-hidden />}
          </CallButton>
          <CallButton name={t('Raccrocher')} look="end" onClick={call.hangUp}>
            <PhoneOff aria-hidden />
          </CallButton>
          <CallButton name={t('Haut-parleur')} isPressed={isLoud} disabled={!canBeLoud} onClick={call.switchSpeaker}>
            {isLoud ? <Volume2 aria-hidden /> : <Volume1 aria-hidden />}
          </CallButton>
        </div>
      )}
    </main>
  );
});
