// A sheet that rises from the bottom edge over a page; a tap beside it, the back key or a pull down closes it.
import { useRef, type PointerEvent, type ReactNode } from 'react';
import css from './BottomSheet.module.css';
import { Layer } from './page';

interface Props {
  onClose: () => void;
  /** Only its own buttons close it; the back key does nothing. */
  fixed?: boolean;
  label?: string;
  children: ReactNode;
}

export function BottomSheet({ onClose, fixed = false, label, children }: Props) {
  const sheet = useRef<HTMLDivElement>(null);
  const from = useRef<number>(undefined);
  const close = () => !fixed && onClose();
  const pulled = (event: PointerEvent) => Math.max(0, event.clientY - (from.current ?? event.clientY));
  const release = (event: PointerEvent) => {
    const far = pulled(event) > 90;
    from.current = undefined;
    sheet.current!.style.translate = '';
    if (far) close();
  };
  return (
    <Layer back={close}>
      <div className={css.shade} onClick={event => event.target === event.currentTarget && close()}>
        <div className={css.sheet} ref={sheet} role="dialog" aria-modal aria-label={label}>
          {!fixed && (
            <div
              className={css.grip}
              onPointerDown={event => {
                from.current = event.clientY;
                event.currentTarget.setPointerCapture(event.pointerId);
              }}
              onPointerMove={event =>
                from.current !== undefined && (sheet.current!.style.translate = `0 ${pulled(event)}px`)
              }
              onPointerUp={release}
              onPointerCancel={release}
            />
          )}
          {children}
        </div>
      </div>
    </Layer>
  );
}
