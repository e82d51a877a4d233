// A list that may be thousands of lines long: what is far from sight keeps its room, and is drawn when it comes near.
import { useEffect, useRef, useState, type ReactNode } from 'react';

/** More than any screen shows at once. */
const BLOCK = 20;

interface Props<T> {
  items: readonly T[];
  /** About how high one is, in px. */
  height: number;
  children: (item: T, index: number) => ReactNode;
}

function Block({ isFirst, height, children }: { isFirst: boolean; height: number; children: () => ReactNode }) {
  const place = useRef<HTMLDivElement>(null);
  const [isNear, setNear] = useState(isFirst);
  useEffect(() => {
    if (isNear) return undefined;
    const look = (entries: IntersectionObserverEntry[]) => setNear(entries.some(entry => entry.isIntersecting));
    const early = { scrollMargin: '800px' };
    const watch = new IntersectionObserver(look, early);
    watch.observe(place.current!);
    return () => watch.disconnect();
  }, [isNear]);
  return isNear ? children() : <div ref={place} style={{ flex: 'none', height }} aria-hidden />;
}

export function LongList<T>({ items, height, children }: Props<T>) {
  const starts = Array.from({ length: Math.ceil(items.length / BLOCK) }, (_, index) => index * BLOCK);
  return starts.map(start => {
    const block = items.slice(start, start + BLOCK);
    return (
      <Block key={start} isFirst={start === 0} height={block.length * height}>
        {() => block.map((item, index) => children(item, start + index))}
      </Block>
    );
  });
}
