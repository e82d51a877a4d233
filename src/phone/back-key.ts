// The phone's back key. The app always sits on the upper one of two history entries, and its own stack decides.

export interface BackKey {
  /** `handler` answers true when it closed something or refuses, false when the next press may leave the app. */
  start(handler: () => boolean): void;
  /** The driver goes on using the app: a press is asked about again. Taps do this by themselves, new screens call it. */
  stay(): void;
  /** A page of somebody else's, in a frame, may have put steps of its own above: the next press comes to the app again. */
  retake(): void;
  /** Steps out of the app as far as a page can: at the latest, the next press leaves. */
  leave(): void;
}

let leaving = false;
/** How long the browser's history was when the app took its place in it. */
let length = 0;

function sit(): void {
  history.replaceState({ slot: 'base' }, '');
  history.pushState({ slot: 'top' }, '');
  length = history.length;
}

export const backKey: BackKey = {
  start(handler) {
    if (history.state?.slot !== 'top') sit();
    else length = history.length;
    addEventListener('popstate', event => {
      if (event.state?.slot !== 'base') leaving = false;
      else if (!leaving && handler()) history.go(1);
      else leaving = true;
    });
    addEventListener('pointerdown', backKey.stay, { capture: true });
  },
  stay() {
    if (leaving) history.go(1);
  },
  retake() {
    if (history.length > length) sit();
  },
  leave() {
    leaving = true;
    window.close();
    history.back();
  },
};
