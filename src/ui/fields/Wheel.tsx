// A turning column of which one item stands in the middle; it tells every item that passes there.
import { useLayoutEffect, useRef } from 'react';
import css from './Wheel.module.css';

interface Props {
  label: string;
  items: readonly string[];
  /** The item in the middle. Another one than the wheel has told moves it there without a word. */
  at: number;
  chosen: number;
  onPass: (index: number) => void;
}

/** Made anew when it gains or loses items: the browser would move it by itself then, which looks like a turn. */
export const Wheel = (props: Props) => <Turning key={props.items.length} {...props} />;

function Turning({ label, items, at, chosen, onPass }: Props) {
  const box = useRef<HTMLDivElement>(null);
  const middle = useRef<number>(undefined);
  const itemHeight = () => (box.current!.scrollHeight - box.current!.clientHeight) / (items.length - 1);

  useLayoutEffect(() => {
    if (middle.current === at) return;
    middle.current = at;
    box.current!.scrollTop = at * itemHeight();
  });

  const turn = () => {
    const to = Math.min(items.length - 1, Math.max(0, Math.round(box.current!.scrollTop / itemHeight())));
    while (middle.current !== to) {
      middle.current! += Math.sign(to - middle.current!);
      onPass(middle.current!);
    }
  };

  return (
    <div className={css.wheel} ref={box} role="listbox" aria-label={label} tabIndex={0} onScroll={turn}>
      {items.map((item, index) => (
        <div
          key={item}
          role="option"
          aria-selected={index === chosen}
          // A screen reader or a voice only taps: it cannot turn the wheel to each item.
          onClick={() => box.current!.scrollTo({ top: index * itemHeight(), behavior: 'smooth' })}
        >
          {item}
        </div>
      ))}
    </div>
  );
}
