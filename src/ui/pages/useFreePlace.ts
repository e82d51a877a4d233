// Keeps a bar at the lower edge clear of an open sheet, and of the buttons on the page in front.
import { useLayoutEffect, type RefObject } from 'react';
import { freePlace } from './free-place';

const MARGIN = 15;
const TO_TAP = 'button, a[href], input, textarea, [role=button], [role=switch]';

/** It stays where it is while the page scrolls, and often leads on or back. */
function stands(button: Element): boolean {
  for (let around = button.parentElement; around; around = around.parentElement) {
    if (around.scrollHeight > around.clientHeight && /auto|scroll/.test(getComputedStyle(around).overflowY))
      return false;
  }
  return true;
}

function place(bar: HTMLElement): void {
  const { left, right } = bar.getBoundingClientRect();
  const inReach = (elements: string) =>
    [...document.querySelectorAll(`[data-screen]:not([data-covered], [data-leaving]) :is(${elements})`)].filter(
      element => !element.closest('[inert]'),
    );
  const buttons = inReach(TO_TAP);
  const beside = (elements: Element[]) => {
    const taken = elements
      .map(element => element.getBoundingClientRect())
      .filter(edges => edges.width > 0 && edges.height > 0 && edges.right > left && edges.left < right);
    return freePlace(taken, bar.offsetHeight, innerHeight);
  };
  // A high sheet leaves no room beside it. In a list of things to tap, the next one can be scrolled out from under the bar.
  const free = beside([...buttons, ...inReach('[role=dialog]')]) ?? beside(buttons) ?? beside(buttons.filter(stands));
  // Above a keyboard, or beside another app, what comes next is at the lower edge.
  const otherwise = innerHeight < 500 ? innerHeight - bar.offsetHeight - MARGIN : MARGIN;
  bar.style.bottom = `${free ?? otherwise}px`;
}

export function useFreePlace(ref: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const bar = ref.current!;
    const again = () => place(bar);
    let timer: ReturnType<typeof setTimeout> | undefined;
    const soon = () => {
      timer ??= setTimeout(() => {
        timer = undefined;
        again();
      }, 350);
    };
    again();
    // The page in front may be on its way in, or close; buttons come with what was asked for, or from under a question.
    const changes = new MutationObserver(soon);
    const attributeFilter = ['inert', 'data-covered', 'data-leaving'];
    changes.observe(document.body, { childList: true, subtree: true, attributeFilter });
    soon();
    addEventListener('resize', again);
    // It leads to the field that it speaks of.
    addEventListener('scrollend', again, { capture: true });
    return () => {
      clearTimeout(timer);
      changes.disconnect();
      removeEventListener('resize', again);
      removeEventListener('scrollend', again, { capture: true });
    };
  }, [ref]);
}
