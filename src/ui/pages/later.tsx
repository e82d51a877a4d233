// A part of a screen that its first picture does not show: the file comes behind that, and until then nothing stands there.
import { observable, runInAction } from 'mobx';
import { observer } from 'mobx-react-lite';
import type { ComponentType } from 'react';
import { firstPicture } from '../../lib/first-picture';
import { clock } from '../../phone/clock';

export function later<P extends object>(load: () => Promise<ComponentType<P>>): ComponentType<P> {
  const found = observable.box<ComponentType<P> | undefined>(undefined, { deep: false });
  const fetchIt = (): void =>
    void load().then(
      view => runInAction(() => found.set(view)),
      // On the road a file may need a second try.
      () => clock.after(3000, fetchIt),
    );
  void firstPicture.whole().then(fetchIt);
  return observer((props: P) => {
    const Found = found.get();
    return Found ? <Found {...props} /> : null;
  });
}
