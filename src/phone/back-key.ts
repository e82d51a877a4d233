// The phone's back key. The app sits above history entries of its own: a press comes down to one of them, the app's own stack
// decides, and the app climbs up again.

interface BackKey {
  /** `handler` answers true when it closed something or refuses, false when the next press may leave the app. */
  start(handler: () => boolean): void;
  /** The driver goes on using the app: a press is asked about again. Taps do this by themselves, new screens call it. */
  stay(): void;
  /** A page of somebody else's, in a frame, may have put steps of its own above: the next press comes to the app again. */
  retake(): void;
  /** Steps out of the app as far as a page can: at the latest, the next press leaves. */
  leave(): void;
}

/** The app's place, counted from its lowest entry. So many presses in a row reach it while the phone is too busy to answer. */
const SEAT = 5;
const place = (): number | undefined => history.state?.place;

/** Where the app belongs: on its seat, or at the bottom once the next press may leave. */
let aim = SEAT;
let climbs = false;
let retry: ReturnType<typeof setTimeout> | undefined;
/** How long the browser's history was when the app took its place in it. */
let length = 0;
/** The browser keeps no more entries: from then on the length tells nothing. */
const FULL = 50;

function sit(): void {
  history.replaceState({ place: 0 }, '');
  for (let place = 1; place <= SEAT; place++) history.pushState({ place }, '');
  length = history.length;
}

/** Whether the entries below are there: a page that was loaded anew while it started may have the seat's state alone. */
function isSeated(): boolean {
  const { navigation } = window as { navigation?: Navigation };
  const lowest = navigation?.entries()[navigation.currentEntry!.index - SEAT];
  return place() === SEAT && (!navigation || lowest?.sameDocument === true);
}

function move(): void {
  clearTimeout(retry);
  const steps = aim - (place() ?? aim);
  climbs = steps !== 0;
  if (!climbs) return;
  history.go(steps);
  // A press at this very moment cancels the way up, and the browser tells nobody.
  if (aim === SEAT) retry = setTimeout(move, 300);
}

export const backKey: BackKey = {
  start(handler) {
    if (isSeated()) length = history.length;
    else sit();
    addEventListener('popstate', () => {
      if (place() === undefined) return;
      if (!climbs && place() !== aim) aim = handler() ? SEAT : 0;
      move();
    });
    addEventListener('pointerdown', backKey.stay, { capture: true });
  },
  stay() {
    if (aim === SEAT) return;
    aim = SEAT;
    move();
  },
  retake() {
    if (history.length > length || length === FULL) sit();
  },
  leave() {
    aim = 0;
    window.close();
    move();
  },
};
