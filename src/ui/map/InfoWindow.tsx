// A window that stands above a place of the map, and tells more about it.
import { useLayoutEffect, useRef, type ReactNode } from 'react';
import type { Place } from '../../lib/distance';
import css from './InfoWindow.module.css';
import { useMapContent } from './RideMap';

const EDGE = 8;

interface Props {
  at: Place;
  /** How far above the place it ends, in px. */
  above: number;
  children: ReactNode;
}

/** It moves aside to stay in sight, and leaves the map together with its place. */
export function InfoWindow({ at: { latitude, longitude }, above, children }: Props) {
  const content = useMapContent();
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const window = element.current!;
    const stand = (x: number, y: number) => {
      const { clientWidth, clientHeight } = content.map!.getContainer();
      const { offsetWidth: width, offsetHeight: height } = window;
      const within = (value: number, low: number, high: number) => Math.max(low, Math.min(high, value));
      const [column, row] = [within(x, 0, clientWidth), within(y, 0, clientHeight)];
      const left = within(column - width / 2, EDGE, clientWidth - width - EDGE);
      const top = Math.max(row - above - height, clientHeight * content.use.top + EDGE);
      window.style.transform = `translate(${left + x - column}px, ${top + y - row}px)`;
      window.style.setProperty('--pointer', `${within(column - left, 24, width - 24)}px`);
    };
    const leave = content.addMark({ place: { latitude, longitude }, stand });
    // What it tells may grow.
    const size = new ResizeObserver(() => content.placeMarks());
    size.observe(window);
    return () => {
      size.disconnect();
      leave();
    };
  }, [content, latitude, longitude, above]);
  return (
    <div className={css.window} ref={element}>
      {children}
    </div>
  );
}
