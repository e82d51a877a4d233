// Pages side by side with one in view, swiped or stepped through. They are whole numbers and drawn as they come into view.
import { useLayoutEffect, useRef, useState, type PointerEvent, type ReactNode } from 'react';
import css from './Pager.module.css';

interface Props {
  at: number;
  first?: number;
  last?: number;
  onTurn: (at: number) => void;
  children: (page: number) => ReactNode;
}

export function Pager({ at, first = -Infinity, last = Infinity, onTurn, children }: Props) {
  const track = useRef<HTMLDivElement>(null);
  const movement = useRef<Animation>(undefined);
  const finger = useRef<{ x: number; y: number; time: number; by?: number }>(undefined);
  /** How far the finger had carried the pages when it let go. */
  const released = useRef(0);
  const shown = useRef(at);
  // The page that was in view stays beside the new one until it has moved out, however far apart the two are.
  const [{ now, before }, set] = useState({ now: at, before: at });
  if (now !== at) set({ now: at, before: now });

  const slide = (from: number, easing: string) => {
    movement.current?.cancel();
    const steps = [{ transform: `translateX(${from}px)` }, { transform: 'none' }];
    movement.current = track.current!.animate(steps, { duration: 300, easing });
    movement.current.onfinish = () => set(({ now }) => ({ now, before: now }));
  };

  useLayoutEffect(() => {
    const steps = at - shown.current;
    if (steps === 0) return;
    const easing = released.current ? 'ease-out' : Math.abs(steps) === 1 ? 'linear' : 'ease-in-out';
    slide(Math.sign(steps) * track.current!.clientWidth + released.current, easing);
    shown.current = at;
    released.current = 0;
  });

  const move = (event: PointerEvent) => {
    const start = finger.current;
    if (!start) return;
    const by = event.clientX - start.x;
    if (start.by === undefined) {
      if (Math.abs(by) < 8 || Math.abs(by) < Math.abs(event.clientY - start.y)) return;
      // From here on it is no tap on what lies under the finger.
      event.currentTarget.setPointerCapture(event.pointerId);
      movement.current?.finish();
    }
    const isEnd = by > 0 ? at <= first : at >= last;
    start.by = isEnd ? by / 4 : by;
    track.current!.style.transform = `translateX(${start.by}px)`;
  };

  const release = (event: PointerEvent) => {
    const { by = 0, time = 0 } = finger.current ?? {};
    finger.current = undefined;
    if (!by) return;
    track.current!.style.transform = '';
    slide(by, 'ease-out');
    const to = at - Math.sign(by);
    const isFar = Math.abs(by) > track.current!.clientWidth / 3 || Math.abs(by) / (event.timeStamp - time) > 0.3;
    if (event.type === 'pointercancel' || !isFar || to < first || to > last) return;
    released.current = by;
    onTurn(to);
  };

  const left = before < at ? before : at - 1;
  const right = before > at ? before : at + 1;
  return (
    <div
      className={css.pager}
      role="group"
      onPointerDown={event =>
        event.isPrimary && (finger.current = { x: event.clientX, y: event.clientY, time: event.timeStamp })
      }
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={release}
    >
      <div className={css.track} ref={track}>
        {[left, at, right].map((page, place) => (
          <div key={page} className={css.page} style={{ left: `${(place - 1) * 100}%` }} inert={page !== at}>
            {page >= first && page <= last && children(page)}
          </div>
        ))}
      </div>
    </div>
  );
}
