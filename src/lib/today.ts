// The day it is by the phone's clock. A view that observes is drawn again when the next one begins.
import { createAtom } from 'mobx';
import { Stamp } from './stamp';

let timer: ReturnType<typeof setInterval>;

const change = createAtom(
  'today',
  () => {
    let shown = Stamp.local();
    timer = setInterval(() => {
      if (shown.sameDay(Stamp.local())) return;
      shown = Stamp.local();
      change.reportChanged();
    }, 5000);
  },
  () => clearInterval(timer),
);

export function today(): Stamp {
  change.reportObserved();
  return Stamp.local().startOfDay();
}
