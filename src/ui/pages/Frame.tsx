// What a component may know of the page around it, and the way to put something over that page.
import { createContext, useContext, useEffect, useRef, useState, type ReactNode } from 'react';
import { createPortal } from 'react-dom';
import type { Page } from '../../flow/page';

export const Frame = createContext<{ page: Page; overlay: HTMLElement | null } | undefined>(undefined);

export const useFrame = () => {
  const frame = useContext(Frame);
  if (!frame) throw new Error('This component stands outside every page');
  return frame;
};
/** The page that a component belongs to. */
export const usePage = (): Page => useFrame().page;

/** Something over the whole page: drawn above its content, which rests meanwhile, and first to hear the back key. */
export function Layer({ back, children }: { back: () => void; children: ReactNode }) {
  const { page, overlay } = useFrame();
  const newest = useRef(back);
  useEffect(() => void (newest.current = back));
  useEffect(() => page.addLayer({ back: () => newest.current() }), [page]);
  return overlay && createPortal(children, overlay);
}

/** The state object of a view: made once, and anew when its class has been edited. */
export function useOwnState<S extends object, A extends unknown[]>(State: new (...given: A) => S, ...given: A): S {
  const [made, setMade] = useState(() => new State(...given));
  if (made instanceof State) return made;
  const fresh = new State(...given);
  setMade(fresh);
  return fresh;
}
