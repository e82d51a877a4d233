// Buttons that float over a page in a pulsing glow; the driver drags them out of the way.
import { useRef, type CSSProperties, type MouseEvent, type PointerEvent, type ReactNode } from 'react';
import css from './Floating.module.css';

interface Props {
  /** Where its corner is at first, as CSS calculations. */
  left: string;
  top: string;
  glow: string;
  children: ReactNode;
}

/** Smaller moves of a finger are taps. */
const STILL = 8;

export function Floating({ left, top, glow, children }: Props) {
  const area = useRef<HTMLDivElement>(null);
  const start = useRef<{ x: number; y: number; dragged: boolean }>(undefined);

  const move = (event: PointerEvent<HTMLDivElement>) => {
    const from = start.current;
    if (!from) return;
    const { clientX: x, clientY: y } = event;
    if (!from.dragged && Math.hypot(x - from.x, y - from.y) < STILL) return;
    const box = area.current!;
    if (!from.dragged) box.setPointerCapture(event.pointerId);
    const now = box.getBoundingClientRect();
    const page = box.offsetParent!.getBoundingClientRect();
    // Never further than the edges of the page.
    const within = (by: number, low: number, high: number) => Math.max(low, Math.min(high, by));
    const place = {
      left: now.left - page.left + within(x - from.x, page.left - now.left, page.right - now.right),
      top: now.top - page.top + within(y - from.y, page.top - now.top, page.bottom - now.bottom),
      'own-width': now.width,
      'own-height': now.height,
    };
    for (const [name, length] of Object.entries(place)) box.style.setProperty(`--${name}`, `${length}px`);
    start.current = { x, y, dragged: true };
  };
  /** The end of a drag is no tap on the button under the finger. */
  const click = (event: MouseEvent) => {
    if (start.current?.dragged) event.stopPropagation();
    start.current = undefined;
  };

  return (
    <div
      ref={area}
      className={css.floating}
      style={{ '--left': left, '--top': top, color: glow } as CSSProperties}
      onPointerDown={event => (start.current = { x: event.clientX, y: event.clientY, dragged: false })}
      onPointerMove={move}
      onClickCapture={click}
    >
      {children}
    </div>
  );
}
