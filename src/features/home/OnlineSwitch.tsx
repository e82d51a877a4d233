// The switch with which a driver goes to work and home again: tapped, or drawn to its other end.
import { ChevronsLeft, ChevronsRight } from 'lucide-react';
import { useRef } from 'react';
import type { PointerEvent } from 'react';
import { t } from '../../lib/translation';
import css from './OnlineSwitch.module.css';

interface Props {
  /** Not known yet: the switch only keeps its place. */
  isOnline: boolean | undefined;
  /** The platform is being told: the knob is at the other end already. */
  isSwitching: boolean;
  /** It has just been used, and takes no tap. */
  isHeld: boolean;
  onChange: () => void;
}

/** Smaller moves of a finger are taps. */
const STILL = 8;

export function OnlineSwitch({ isOnline, isSwitching, isHeld, onChange }: Props) {
  const from = useRef(0);
  const drawn = useRef(0);
  const Arrows = isOnline ? ChevronsLeft : ChevronsRight;

  const draw = (bar: HTMLElement, by: number) => {
    drawn.current = by;
    bar.style.setProperty('--drawn', `${by}px`);
  };
  const touch = ({ clientX, currentTarget }: PointerEvent<HTMLElement>) => {
    from.current = clientX;
    draw(currentTarget, 0);
  };
  const move = ({ buttons, clientX, currentTarget }: PointerEvent<HTMLElement>) => {
    if (buttons > 0) draw(currentTarget, clientX - from.current);
  };
  const release = ({ type, currentTarget }: PointerEvent<HTMLElement>) => {
    const by = isOnline ? -drawn.current : drawn.current;
    currentTarget.style.removeProperty('--drawn');
    if (type === 'pointerup' && by > currentTarget.clientWidth / 3) onChange();
  };
  return (
    <button
      type="button"
      role="switch"
      className={css.switch}
      aria-checked={isOnline ?? false}
      aria-label={t('En ligne')}
      disabled={isOnline === undefined}
      aria-disabled={isHeld}
      data-right={Boolean(isOnline) !== isSwitching}
      data-can-be-drawn
      onPointerDown={touch}
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={release}
      // A keyboard or a screen reader touches nothing: it counts no clicks.
      onClick={({ detail }) => (detail === 0 || Math.abs(drawn.current) < STILL) && onChange()}
    >
      <span className={css.knob}>
        <Arrows aria-hidden />
      </span>
      {isOnline === undefined ? '' : isOnline ? t('Retourner hors ligne') : 'Passer en ligne'}
    </button>
  );
}
