// A panel that comes in from the left edge, by a swipe too, and follows the finger back out.
import { useRef, type PointerEvent, type ReactNode } from 'react';
import { t } from '../../lib/translation';
import { useLeaving } from '../../ui/pages/useLeaving';
import { Layer } from '../../ui/pages/Frame';
import css from './Drawer.module.css';

interface Props {
  open: boolean;
  onOpen: () => void;
  onClose: () => void;
  children: ReactNode;
}

const shown = ['panel'];
const hidden: string[] = [];
/** Smaller moves of a finger are taps, or begin a scroll. */
const STILL = 10;

export function Drawer({ open, onOpen, onClose, children }: Props) {
  const { leaving } = useLeaving(open ? shown : hidden, 200);
  const from = useRef<{ x: number; at: number; moves: boolean }>(undefined);

  const press = (event: PointerEvent) => {
    // A dialog opened from the panel stands elsewhere in the document.
    const isOwn = event.currentTarget.contains(event.target as Element);
    from.current = isOwn ? { x: event.clientX, at: event.timeStamp, moves: false } : undefined;
  };
  const swipeIn = (event: PointerEvent) => {
    if (event.buttons && event.clientX - (from.current?.x ?? event.clientX) > STILL) onOpen();
  };
  const follow = (event: PointerEvent<HTMLElement>) => {
    const start = from.current;
    const box = event.currentTarget;
    if (!start || !event.buttons || (!start.moves && start.x - event.clientX < STILL)) return;
    if (!start.moves) box.setPointerCapture(event.pointerId);
    start.moves = true;
    box.dataset.held = '';
    box.style.setProperty('--out', String(Math.max(0, start.x - STILL - event.clientX) / box.clientWidth / 0.8));
  };
  const release = (event: PointerEvent<HTMLElement>) => {
    const box = event.currentTarget;
    const out = Number(box.style.getPropertyValue('--out'));
    delete box.dataset.held;
    box.style.removeProperty('--out');
    const isQuick = event.timeStamp - (from.current?.at ?? 0) < 300;
    if (event.type === 'pointerup' && out > (isQuick ? 0.05 : 0.4)) onClose();
  };

  if (!open && !leaving.length)
    return <div className={css.edge} data-testid="edge" onPointerDown={press} onPointerMove={swipeIn} />;
  return (
    <Layer back={onClose}>
      <div
        className={css.shade}
        data-leaving={!open || undefined}
        inert={!open}
        onPointerDown={press}
        onPointerMove={follow}
        onPointerUp={release}
        onPointerCancel={release}
        // The end of a swipe is no tap.
        onClick={event => event.target === event.currentTarget && !from.current?.moves && onClose()}
      >
        <div className={css.panel} role="dialog" aria-modal aria-label={t('Menu')}>
          {children}
        </div>
      </div>
    </Layer>
  );
}
