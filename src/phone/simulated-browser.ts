// Lets the simulator's control page in the same browser carry the phone about; what it does not set stays real.
import { connectivity } from './connectivity';
import { listeners } from './listeners';
import { permissions } from './permissions';
import type { Allowed, Permission } from './permissions';
import { ports } from './ports';
import { position, throttleByDistance } from './position';
import type { Fix } from './position';
import { push } from './push';
import { completeFix } from './simulated';
import type { SomeFix } from './simulated';
import { simulateClock } from './simulated-clock';
import { simulatedPermissions } from './simulated-permissions';
import { newPushToken, passPushes, pushToken } from './simulated-push';
import { preferences } from './store';
import { visibility } from './visibility';
import { carrier } from './voice';

/** What the control page says on the port "simulator-phone", one thing at a time. */
export interface SimulatorMessage {
  position?: SomeFix;
  permission?: [Permission, Allowed];
  online?: boolean;
  visible?: boolean;
}

/** A yes or no of the phone that can be set from outside. */
function settable(real: () => boolean, watchReal: (listener: (value: boolean) => void) => () => void) {
  let set: boolean | undefined;
  const changed = listeners<boolean>();
  watchReal(value => set ?? changed.tell(value));
  return {
    read: () => set ?? real(),
    watch: changed.watch,
    set(value: boolean) {
      set = value;
      changed.tell(value);
    },
  };
}

export async function connectSimulatedPhone(): Promise<void> {
  const start = await simulateClock();
  for (const [key, value] of Object.entries(start?.kept ?? {})) await preferences.set(key, value);
  const online = settable(connectivity.online, connectivity.watch);
  Object.assign(connectivity, { online: online.read, watch: online.watch });
  const visible = settable(visibility.visible, visibility.watch);
  Object.assign(visibility, { visible: visible.read, watch: visible.watch });

  const isFramed = parent !== window;
  const allowed = new Map(isFramed ? (Object.entries(simulatedPermissions.read()) as [Permission, Allowed][]) : []);
  const permitted = listeners<[Permission, Allowed]>();
  const permit = (name: Permission, now: Allowed) => {
    allowed.set(name, now);
    if (isFramed) simulatedPermissions.write(name, now);
    permitted.tell([name, now]);
  };
  const realPermissions = { ...permissions };
  Object.assign(permissions, {
    ...realPermissions,
    query: async name => allowed.get(name) ?? realPermissions.query(name),
    async ask(name) {
      // A question set from outside is answered with yes.
      if (allowed.get(name) === 'prompt') permit(name, 'granted');
      return allowed.get(name) ?? realPermissions.ask(name);
    },
    watch(name, listener) {
      const stopReal = realPermissions.watch(name, now => allowed.has(name) || listener(now));
      const stop = permitted.watch(([changed, now]) => changed === name && listener(now));
      return () => {
        stopReal();
        stop();
      };
    },
  } satisfies typeof permissions);

  let fix: Fix | undefined;
  const moved = listeners<Fix>();
  // A hidden app is told nothing, and the newest fix on its return.
  const tellFix = () => fix && visible.read() && moved.tell(fix);
  visible.watch(tellFix);
  const watchReal = position.watch;
  position.watch = (listener, { metres = 0, onDenied } = {}) => {
    const tell = throttleByDistance(metres, listener);
    const first = visible.read() ? fix : undefined;
    queueMicrotask(() => first && first === fix && tell(first));
    // In the frame it is carried about, and the browser need not ask.
    const stopReal = isFramed
      ? () => {}
      : watchReal(real => fix ?? tell(real), { onDenied: () => fix ?? onDenied?.() });
    const stop = moved.watch(tell);
    return () => {
      stopReal();
      stop();
    };
  };

  ports.listen<SimulatorMessage>('simulator-phone', message => {
    if (message.position) {
      fix = completeFix(message.position);
      tellFix();
    }
    if (message.permission) permit(...message.permission);
    if (message.online !== undefined) online.set(message.online);
    if (message.visible !== undefined) visible.set(message.visible);
  });

  Object.assign(carrier, { isThere: true, load: async () => (await import('./simulated-voice')).connect });
  Object.assign(push, { token: pushToken, end: () => void newPushToken() });
  void passPushes(() => !visibility.visible());
}
