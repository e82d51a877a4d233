// A sheet that rises from the bottom edge over a page; a tap beside it, the back key or a pull down closes it.
import { useRef, useState, type PointerEvent, type ReactNode } from 'react';
import css from './BottomSheet.module.css';
import { Layer } from './Frame';

interface Props {
  onClose: () => void;
  /** Only its own buttons close it. */
  fixed?: boolean;
  /** Whether a tap beside it closes it all the same, and whether the back key does. */
  outside?: boolean;
  back?: boolean;
  label?: string;
  className?: string | undefined;
  children: ReactNode;
}

export function BottomSheet({
  onClose,
  fixed = false,
  outside = !fixed,
  back = !fixed,
  label,
  className = '',
  children,
}: Props) {
  const sheet = useRef<HTMLDivElement>(null);
  const from = useRef<number>(undefined);
  // Once its content has been scrolled, a pull down scrolls back first.
  const [scrolled, setScrolled] = useState(false);

  const touch = (event: PointerEvent) => {
    const touched = event.target as Element;
    // A dialog opened from the sheet stands elsewhere in the document.
    const isOwn = sheet.current!.contains(touched) && !touched.closest('input, textarea');
    // Two fingers do not pull: the first one would count from where the second came down.
    from.current = !fixed && !scrolled && isOwn && event.isPrimary ? event.clientY : undefined;
  };
  const pull = (event: PointerEvent) => {
    const by = event.clientY - (from.current ?? event.clientY);
    if (by > 8) event.currentTarget.setPointerCapture(event.pointerId);
    sheet.current!.style.translate = `0 ${Math.max(0, by - 8)}px`;
  };
  const release = (event: PointerEvent) => {
    const far = event.clientY - (from.current ?? event.clientY) > 90;
    from.current = undefined;
    sheet.current!.style.translate = '';
    if (far && event.type === 'pointerup') onClose();
  };
  return (
    <Layer back={() => back && onClose()}>
      <div className={css.shade} onClick={event => outside && event.target === event.currentTarget && onClose()}>
        <div
          className={`${css.sheet} ${className}`}
          ref={sheet}
          role="dialog"
          aria-modal
          aria-label={label}
          data-pulled={!fixed && !scrolled}
          onScroll={event => setScrolled(event.currentTarget.scrollTop > 0)}
          onPointerDown={touch}
          onPointerMove={pull}
          onPointerUp={release}
          onPointerCancel={release}
        >
          {!fixed && <div className={css.grip} />}
          {children}
        </div>
      </div>
    </Layer>
  );
}
