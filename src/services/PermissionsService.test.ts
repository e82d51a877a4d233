import { beforeEach, expect, test, vi } from 'vitest';
import { permissions } from '../phone/permissions';
import type { Allowed, Permission } from '../phone/permissions';
import { simulatePhone } from '../phone/simulated';
import type { SimulatedPhone } from '../phone/simulated';
import { PermissionsService } from './PermissionsService';

let phone: SimulatedPhone;
let service: PermissionsService;
beforeEach(() => {
  phone = simulatePhone();
  service = new PermissionsService();
});

test('nothing counts as granted before the first check', async () => {
  expect(service.hasAllPermissions).toBe(false);
  await service.checkPermissions();
  expect(service.hasAllPermissions).toBe(true);
});

test.each<[Permission, Allowed, boolean]>([
  ['microphone', 'denied', false],
  ['battery', 'prompt', false],
  ['overlay', 'denied', false],
  // A phone without the switch keeps nobody outside.
  ['overlay', 'unavailable', true],
  ['positionService', 'unavailable', true],
  ['vendorOverlay', 'denied', true],
])('with "%s" %s the driver may pass: %s', async (name, now, passes) => {
  phone.permit(name, now);
  await service.checkPermissions();
  expect(service.hasAllPermissions).toBe(passes);
});

test('a phone without control over overlays has not granted them', async () => {
  phone.permit('overlay', 'unavailable');
  await service.checkPermissions();
  expect([service.isOverlayGranted, service.deviceHasNoOverlayControl]).toEqual([false, true]);
});

test('whoever has read why their phone lets no window lie over other apps goes on without, also after a new start', async () => {
  phone.permit('overlay', 'denied');
  await service.checkPermissions();
  expect(service.hasAllPermissions).toBe(false);
  service.goOnWithoutOverlay();
  expect(service.hasAllPermissions).toBe(true);
  const next = new PermissionsService();
  await next.checkPermissions();
  expect([next.hasAllPermissions, next.isOverlayGranted]).toEqual([true, false]);
});

test('a question that always fails keeps nobody outside', async () => {
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  const { query } = permissions;
  permissions.query = name => (name === 'microphone' ? Promise.reject(new TypeError('unknown name')) : query(name));
  await service.checkPermissions();
  expect(service.hasAllPermissions).toBe(true);
  expect(warned).toHaveBeenCalledOnce();
});

test('the gate opens only for what is missing, and what was granted there counts', async () => {
  service.openGate = vi.fn(async () => phone.permit('notifications', 'granted'));
  await service.checkPermissions();
  expect(await service.ensurePermissions({ open: true })).toBe(true);
  expect(service.openGate).not.toHaveBeenCalled();

  phone.permit('notifications', 'denied');
  await service.checkPermissions();
  expect(await service.ensurePermissions({ open: false })).toBe(false);
  expect(service.openGate).not.toHaveBeenCalled();
  expect(await service.ensurePermissions({ open: true })).toBe(true);
});

test('a slow answer does not undo what the phone has said since', async () => {
  const { query } = permissions;
  let answer: ((now: Allowed) => void) | undefined;
  const slow = new Promise<Allowed>(done => (answer = done));
  permissions.query = name => (name === 'microphone' ? slow : query(name));
  const first = service.checkPermissions();
  permissions.query = query;
  phone.permit('microphone', 'denied');
  await service.checkPermissions();
  answer!('granted');
  await first;
  expect(service.isMicrophoneGranted).toBe(false);
});
