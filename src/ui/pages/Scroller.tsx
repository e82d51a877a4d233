// A scrolling list with a button that leads to its end, and from there back to its top.
import { ArrowDown, ArrowUp } from 'lucide-react';
import { useRef, useState, type ReactNode } from 'react';
import { t } from '../../lib/translation';
import { RoundButton } from '../fields/RoundButton';
import css from './Scroller.module.css';

const TIME = 500;
const endOf = (list: HTMLElement) => list.scrollHeight - list.clientHeight;
const isAtEnd = (list: HTMLElement) => list.scrollTop >= endOf(list) - 1;

/** The end may move while more of a long list is drawn. */
function glide(list: HTMLElement): void {
  const from = list.scrollTop;
  const start = performance.now();
  const toEnd = !isAtEnd(list);
  const step = (now: number) => {
    const share = Math.min(1, Math.max(0, now - start) / TIME);
    const to = toEnd ? endOf(list) : 0;
    list.scrollTop = from + (to - from) * share;
    if (list.isConnected && (share < 1 || (toEnd && !isAtEnd(list)))) running = requestAnimationFrame(step);
  };
  let running = requestAnimationFrame(step);
  list.addEventListener('pointerdown', () => cancelAnimationFrame(running), { once: true });
}

export function Scroller({ className = '', children }: { className?: string | undefined; children: ReactNode }) {
  const list = useRef<HTMLDivElement>(null);
  /** Unknown until the list has been scrolled: there is no button before. */
  const [atEnd, setAtEnd] = useState<boolean>();
  return (
    <div className={css.frame}>
      <div
        ref={list}
        // The arrow keys scroll it, too.
        tabIndex={0}
        className={`${css.list} ${className}`}
        onScroll={event => setAtEnd(isAtEnd(event.currentTarget))}
      >
        {children}
      </div>
      {atEnd !== undefined && (
        <RoundButton
          className={css.button}
          icon={atEnd ? ArrowUp : ArrowDown}
          label={atEnd ? t('Revenir au début') : t('Aller à la fin')}
          onClick={() => glide(list.current!)}
        />
      )}
    </div>
  );
}
