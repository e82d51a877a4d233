// One picture guide.
import type { CSSProperties } from 'react';
import css from './Guide.module.css';
import { guides, pictureOf } from './guides';
import type { GuideName } from './guides';
import { Stories } from './Stories';

export function Guide({ name, fullHeight }: { name: GuideName; fullHeight: boolean }) {
  const { pictures, fades, low, dark } = guides[name];
  const share = !fullHeight ? 0.9 : low ? 0.89 : 1;
  return (
    <div className={css.page} data-dark={dark}>
      <div className={css.box} style={{ '--share': share } as CSSProperties}>
        <div className={css.viewer} data-fades={fades}>
          <Stories pictures={Array.from({ length: pictures }, (_, index) => pictureOf(name, index))} />
        </div>
      </div>
    </div>
  );
}
