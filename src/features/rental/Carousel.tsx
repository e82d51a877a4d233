// The photos of a vehicle, one at a time, to swipe through; they go on by themselves.
import { ImageOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import { Picture } from '../../ui/cards/Picture';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import css from './Carousel.module.css';
import { CarouselState } from './Carousel.state';

export const Carousel = observer(({ pictures }: { pictures: readonly string[] }) => {
  const { current, show, touch } = useOwnState(CarouselState, usePage(), pictures.length);
  const list = useRef<HTMLUListElement>(null);
  useEffect(() => {
    const { clientWidth } = list.current!;
    list.current!.scrollTo({ left: current * clientWidth, behavior: 'smooth' });
  }, [current]);
  return (
    <div className={css.carousel}>
      <ul
        ref={list}
        // The arrow keys turn it, too.
        tabIndex={0}
        onPointerDown={() => touch(true)}
        onTouchEnd={() => touch(false)}
        onTouchCancel={() => touch(false)}
        onPointerUp={() => touch(false)}
        onScrollEnd={({ currentTarget }) => show(Math.round(currentTarget.scrollLeft / currentTarget.clientWidth))}
      >
        {pictures.map((address, index) => (
          <li key={index}>
            <Picture address={address} alt="" before="ring" placeholder={<ImageOff aria-hidden />} />
          </li>
        ))}
      </ul>
      {pictures.length > 1 && (
        <div className={css.dots}>
          {pictures.map((_, index) => (
            <button
              key={index}
              type="button"
              aria-label={t('Photo {number}', { number: index + 1 })}
              aria-current={index === current}
              onClick={() => show(index)}
            />
          ))}
        </div>
      )}
    </div>
  );
});
