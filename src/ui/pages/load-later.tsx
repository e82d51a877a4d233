// A part of a screen that its first picture does not show: the file comes behind that, and until then nothing stands there.
import { observable } from 'mobx';
import { observer } from 'mobx-react-lite';
import { useEffect, type ComponentType } from 'react';
import { firstPicture } from '../../lib/first-picture';
import { clock } from '../../phone/clock';

/** Where the driver cannot go on without it, it comes as soon as it is to be seen. */
export function loadLater<P extends object>(
  load: () => Promise<ComponentType<P>>,
  when?: 'or when shown',
): ComponentType<P> {
  const found = observable.box<ComponentType<P> | undefined>(undefined, { deep: false });
  let isAsked = false;
  const fetchIt = (): void =>
    void load().then(
      view => found.set(view),
      // On the road a file may need a second try.
      () => clock.after(3000, fetchIt),
    );
  const ask = () => {
    if (!isAsked) fetchIt();
    isAsked = true;
  };
  void firstPicture.whenComplete().then(ask);
  return observer((props: P) => {
    useEffect(() => void (when && ask()), []);
    const Found = found.get();
    return Found ? <Found {...props} /> : null;
  });
}
