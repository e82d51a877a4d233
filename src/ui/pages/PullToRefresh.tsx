// A list that asks anew when it is pulled down from its top.
import { RefreshCw } from 'lucide-react';
import { useRef, useState, type PointerEvent, type ReactNode } from 'react';
import css from './PullToRefresh.module.css';

/** As far as it goes, and from where on letting go counts, in px. */
const FAR = 90;
const ENOUGH = 60;

interface Props {
  /** Without it the list merely scrolls. */
  refresh: (() => void) | undefined;
  className: string | undefined;
  children: ReactNode;
}

export function PullToRefresh({ refresh, className, children }: Props) {
  const from = useRef<number>(undefined);
  const [pulled, pull] = useState(0);
  const [isAtTop, setAtTop] = useState(true);
  const end = () => {
    from.current = undefined;
    pull(0);
  };
  const move = ({ clientY, currentTarget, pointerId }: PointerEvent) => {
    if (from.current === undefined) return;
    const by = Math.max(0, Math.min(FAR, (clientY - from.current) / 1.5));
    // From here on the finger taps nothing beneath it.
    if (by > 8) currentTarget.setPointerCapture(pointerId);
    pull(by);
  };
  return (
    <div
      className={className}
      data-pulls={(refresh && isAtTop) || undefined}
      onScroll={event => setAtTop(event.currentTarget.scrollTop <= 0)}
      onPointerDown={event => refresh && isAtTop && event.isPrimary && (from.current = event.clientY)}
      onPointerMove={move}
      onPointerUp={() => {
        if (pulled >= ENOUGH) refresh?.();
        end();
      }}
      onPointerCancel={end}
    >
      {pulled > 8 && (
        <span
          className={css.sign}
          data-enough={pulled >= ENOUGH || undefined}
          style={{ translate: `-50% ${pulled - 48}px`, rotate: `${pulled * 3}deg` }}
        >
          <RefreshCw aria-hidden />
        </span>
      )}
      {children}
    </div>
  );
}
