// A list that may be thousands of lines long: what is far from sight keeps its room, and is drawn while it is near.
import { Fragment, useEffect, useRef, useState, type FragmentInstance, type ReactNode } from 'react';

/** How many are drawn at once: fewer make more frames late, more make a late one later. */
const BLOCK = 10;

interface Props<T> {
  items: readonly T[];
  /** About how high one is, in px. */
  height: number;
  children: (item: T, index: number) => ReactNode;
}

function Block({ isFirst, height, children }: { isFirst: boolean; height: number; children: () => ReactNode }) {
  const place = useRef<FragmentInstance>(null);
  const [isNear, setNear] = useState(isFirst);
  /** How much room it took when it was drawn. */
  const [room, setRoom] = useState<number>();
  useEffect(() => {
    const block = place.current!;
    const near = new Set<Element>();
    const look = (entries: IntersectionObserverEntry[]) => {
      const wasNear = near.size > 0;
      for (const { target, isIntersecting } of entries) near[isIntersecting ? 'add' : 'delete'](target);
      // What stood in its place before, or a row that was put away.
      for (const row of near) if (!row.isConnected) near.delete(row);
      if (near.size > 0) return setNear(true);
      const rows = block.getClientRects();
      // A page that is still coming in, or hidden as a whole, keeps what it shows.
      if (!wasNear || rows.length === 0) return undefined;
      setRoom(rows.at(-1)!.bottom - rows[0]!.top);
      return setNear(false);
    };
    const watch = new IntersectionObserver(look, { scrollMargin: '800px' });
    // Also what is drawn there later.
    block.observeUsing(watch);
    return () => watch.disconnect();
  }, []);
  return (
    <Fragment ref={place}>
      {isNear ? children() : <div style={{ flex: 'none', height: room ?? height }} aria-hidden />}
    </Fragment>
  );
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
