// One picture guide.
import type { CSSProperties } from 'react';
import css from './Guide.module.css';
import { guides, pictureOf } from './guides';
import type { GuideName } from './guides';
import { Stories } from './Stories';

export function Guide({ name, fullHeight }: { name: GuideName; fullHeight: boolean }) {
  const { pictures, fades, low, dark } = guides[name];
  const height = !fullHeight ? 90 : low ? 89 : 100;
  return (
    <div className={css.page} data-dark={dark}>
      <div className={css.box} style={{ '--height': `${height}vh` } as CSSProperties}>
        <div className={css.viewer} data-fades={fades}>
          <Stories pictures={Array.from({ length: pictures }, (_, index) => pictureOf(name, index))} />
        </div>
      </div>
    </div>
  );
}
