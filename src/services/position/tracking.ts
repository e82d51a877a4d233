// Follows the position for the home shell: for the jobs of the background worker, and for one report after it opens.
import { clock } from '../../phone/clock';
import { ports } from '../../phone/ports';
import { position } from '../../phone/position';
import type { Fix } from '../../phone/position';
import { visibility } from '../../phone/visibility';
import { ASK_PORT, POSITION_PORT } from './jobs';
import { updatePosition } from './report';
import { session } from '../session';

let stop: (() => void) | undefined;
/** Where the driver is, as last told: a phone that lies still finds its position once. */
let newest: Fix | undefined;

/** Hands each position to the worker until the driver signs out; a repeated call changes nothing. */
export function trackPosition(): void {
  if (stop) return;
  const tell = () => ports.send(POSITION_PORT, newest);
  const update = (fix?: Fix) => {
    newest = fix;
    tell();
  };
  const stops = [
    ports.listen(ASK_PORT, tell),
    // A hidden browser tells none, and the driver may go far.
    visibility.watch(visible => visible || update()),
    position.watch(update),
  ];
  stop = () => {
    for (const end of stops) end();
    update();
  };
}
session.whenEnding(() => {
  stop?.();
  stop = undefined;
});

/** One report, ten seconds after the first position, whatever else reports it meanwhile. */
export async function reportPositionOnce(): Promise<void> {
  try {
    // A cold phone may update minutes.
    const fix = await position.current(300_000, false);
    clock.after(10_000, () => void updatePosition(newest ?? fix));
  } catch (error) {
    console.warn(`The position is not reported. ${String(error)}`);
  }
}
