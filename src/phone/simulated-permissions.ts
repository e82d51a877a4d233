// In the control page's frame a tap allows what the app asks for, whatever the browser says; the phone remembers it.
import type { Allowed, Permission } from './permissions';

const KEY = 'simulated-permissions';
/** The app has just been installed. */
const FRESH: Partial<Record<Permission, Allowed>> = {
  position: 'prompt',
  notifications: 'prompt',
  microphone: 'prompt',
  positionService: 'granted',
  overlay: 'granted',
  battery: 'granted',
};

export const simulatedPermissions = {
  read: (): Partial<Record<Permission, Allowed>> => ({ ...FRESH, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') }),
  write(name: Permission, now: Allowed) {
    localStorage.setItem(KEY, JSON.stringify({ ...simulatedPermissions.read(), [name]: now }));
  },
};
