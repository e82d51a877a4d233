// Keeps the measures of the app while the keyboard is open: it takes room away, and changes nothing else.

/** The styles take their units from the screen as it is without its keyboard. */
export function keepProportions(): void {
  const { dataset, style } = document.documentElement;
  let screen = { width: 0, height: 0 };
  const measure = () => {
    const now = { width: innerWidth, height: innerHeight };
    // Also in the page of somebody else, such as a checkout.
    const typed = document.activeElement?.closest('input, textarea, iframe');
    const isCovered = typed && now.width === screen.width && now.height < screen.height;
    dataset.keyboard = isCovered ? 'open' : 'closed';
    // What is typed stays in view, with the label above it and the button below.
    if (isCovered) return typed.scrollIntoView({ block: 'nearest' });
    screen = now;
    style.setProperty('--height', `${now.height}px`);
    // A lying screen, or a computer's, shows the app upright in its middle.
    dataset.wide = String(now.width > 480 && now.width / now.height >= 3 / 4);
  };
  measure();
  addEventListener('resize', measure);
}
