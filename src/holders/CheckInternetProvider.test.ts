import { expect, test } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { CheckInternetProvider } from './CheckInternetProvider';

const phone = simulatePhone();

test('only a gap of two seconds counts, and ends at once; a start finds out without waiting', async () => {
  const internet = new CheckInternetProvider();
  internet.CheckUserConnectionLive();
  phone.setOnline(false);
  await phone.tick(1500);
  phone.setOnline(true);
  phone.setOnline(false);
  await phone.tick(1999);
  expect(internet.isConnected).toBe(true);
  await phone.tick(1);
  expect(internet.isConnected).toBe(false);

  const later = new CheckInternetProvider();
  later.CheckUserConnectionLive();
  expect(later.isConnected).toBe(false);
  phone.setOnline(true);
  expect([internet.isConnected, later.isConnected]).toEqual([true, true]);
});
