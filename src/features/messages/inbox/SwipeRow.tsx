// A row of the inbox: drawn aside, it shows the button that puts it away.
import { Archive } from 'lucide-react';
import { useRef, useState, type PointerEvent, type ReactNode } from 'react';
import { t } from '../../../lib/translation';
import { countAsNew } from '../../../ui/pages/second-tap';
import css from './SwipeRow.module.css';

interface Props {
  onOpen: () => void;
  onArchive: () => void;
  isNew?: boolean;
  children: ReactNode;
}

export function SwipeRow({ onOpen, onArchive, isNew = false, children }: Props) {
  const row = useRef<HTMLLIElement>(null);
  const [isAside, setAside] = useState(false);
  const finger = useRef<{ x: number; moves: boolean }>(undefined);

  // Not a scroller of its own, which would cost the browser a layer for each of a thousand rows.
  const follow = (event: PointerEvent) => {
    const start = finger.current;
    if (!start) return;
    const by = event.clientX - start.x;
    if (!start.moves && Math.abs(by) < 8) return;
    // From here on it is no tap on what lies under the finger.
    if (!start.moves) row.current!.setPointerCapture(event.pointerId);
    start.moves = true;
    row.current!.style.setProperty('--moved', `${by}px`);
  };
  const release = (event: PointerEvent) => {
    const { x = 0, moves = false } = finger.current ?? {};
    finger.current = undefined;
    if (!moves) return;
    row.current!.style.removeProperty('--moved');
    if (event.type === 'pointerup' && Math.abs(event.clientX - x) > 30) setAside(event.clientX < x);
  };
  const archive = () => {
    setAside(false);
    // The next row comes up in its place.
    countAsNew(row.current!.closest('ul')!);
    onArchive();
  };
  return (
    <li
      ref={row}
      className={css.row}
      data-new={isNew || undefined}
      data-aside={isAside || undefined}
      onPointerDown={event => event.isPrimary && (finger.current = { x: event.clientX, moves: false })}
      onPointerMove={follow}
      onPointerUp={release}
      onPointerCancel={release}
    >
      <div className={css.track}>
        <button type="button" className={css.content} onClick={onOpen}>
          {children}
        </button>
        <button
          type="button"
          className={css.archive}
          aria-label={t('Archiver')}
          onClick={archive}
          onFocus={() => setAside(true)}
          onBlur={() => setAside(false)}
        >
          <Archive aria-hidden />
        </button>
      </div>
    </li>
  );
}
