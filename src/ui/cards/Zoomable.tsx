// A picture that the driver looks at closely: two fingers make it larger, one moves it about, never out of its frame.
import { useRef, type PointerEvent, type ReactNode } from 'react';
import css from './Zoomable.module.css';

const LARGEST = 5;

/** As far as a picture is drawn down to put it away, in px. */
const AWAY = 90;

interface Props {
  /** One finger has drawn the whole picture down. */
  onPutAway?: (() => void) | undefined;
  children: ReactNode;
}

export function Zoomable({ onPutAway, children }: Props) {
  const frame = useRef<HTMLDivElement>(null);
  const fingers = useRef(new Map<number, { x: number; y: number }>());
  const view = useRef({ scale: 1, x: 0, y: 0 });
  /** Where a finger took hold of the whole picture. */
  const held = useRef<number>(undefined);
  const drop = (by: number) =>
    ((frame.current!.firstElementChild as HTMLElement).style.translate = `0 ${Math.max(0, by)}px`);

  const middle = () => {
    const [first, second = first] = [...fingers.current.values()];
    return {
      x: (first!.x + second!.x) / 2,
      y: (first!.y + second!.y) / 2,
      apart: Math.hypot(first!.x - second!.x, first!.y - second!.y),
    };
  };
  const move = (event: PointerEvent) => {
    if (!fingers.current.has(event.pointerId)) return;
    if (held.current !== undefined) drop(event.clientY - held.current);
    const before = middle();
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    const now = middle();
    const box = frame.current!.getBoundingClientRect();
    const old = view.current;
    const scale = Math.min(LARGEST, Math.max(1, old.scale * (before.apart ? now.apart / before.apart : 1)));
    const moved = (axis: 'x' | 'y', start: number, size: number) => {
      // What lies under the fingers stays there.
      const centre = start + size / 2;
      const to = now[axis] - centre - (scale / old.scale) * (before[axis] - centre - old[axis]);
      const room = ((scale - 1) * size) / 2;
      return Math.min(room, Math.max(-room, to));
    };
    view.current = { scale, x: moved('x', box.left, box.width), y: moved('y', box.top, box.height) };
    const { x, y } = view.current;
    (frame.current!.firstElementChild as HTMLElement).style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
  };
  const lift = (event: PointerEvent) => {
    fingers.current.delete(event.pointerId);
    const by = event.clientY - (held.current ?? event.clientY);
    held.current = undefined;
    drop(0);
    if (by > AWAY && event.type === 'pointerup') onPutAway?.();
  };

  return (
    <div
      className={css.frame}
      ref={frame}
      onPointerDown={event => {
        event.currentTarget.setPointerCapture(event.pointerId);
        fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
        const isWhole = fingers.current.size === 1 && view.current.scale === 1;
        held.current = onPutAway && isWhole ? event.clientY : undefined;
        drop(0);
      }}
      onPointerMove={move}
      onPointerUp={lift}
      onPointerCancel={lift}
    >
      <div className={css.picture}>{children}</div>
    </div>
  );
}
