// A sheet that rests over the lower part of a page and is dragged between two heights; its content scrolls on with the
// same finger. Taps beside it reach what lies behind.
import { useRef, type CSSProperties, type ReactNode, type UIEvent } from 'react';
import css from './RestingSheet.module.css';

interface Props {
  /** The shares of the page's height between which the upper edge is dragged; it starts at the lower one. */
  min: number;
  max: number;
  /** Rests only at the two heights, not between them. */
  snap?: boolean;
  /** Told the share of the page's height at each change. */
  onSize?: (size: number) => void;
  /** Stands centred on the middle of the upper edge and goes along with it. */
  badge?: ReactNode;
  /** Stays in sight at the lower end of the page. */
  footer?: ReactNode;
  className?: string;
  children: ReactNode;
}

export function RestingSheet({ min, max, snap = false, onSize, badge, footer, className = '', children }: Props) {
  const above = useRef<HTMLDivElement>(null);
  const scroll = ({ currentTarget: { scrollTop, clientHeight } }: UIEvent<HTMLDivElement>) => {
    const page = clientHeight / max;
    const risen = Math.min(scrollTop, (max - min) * page);
    if (above.current) above.current.style.translate = `0 ${-risen}px`;
    onSize?.(min + risen / page);
  };
  return (
    <>
      <div
        className={css.sheet}
        style={{ height: `${max * 100}%`, '--way': `${(1 - min / max) * 100}%` } as CSSProperties}
        data-snap={snap}
        // A keyboard scrolls it too.
        tabIndex={0}
        onScroll={scroll}
      >
        <div className={`${css.panel} ${className}`}>
          <div className={css.grip} />
          <div className={css.content}>{children}</div>
          {footer && <div className={css.footer}>{footer}</div>}
        </div>
      </div>
      {badge && (
        <div className={css.badge} ref={above} style={{ bottom: `${min * 100}%` }}>
          {badge}
        </div>
      )}
    </>
  );
}
