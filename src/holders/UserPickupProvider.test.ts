import { expect, it } from 'vitest';
import { UserPickupProvider } from './UserPickupProvider';

it.each([
  ['ZEM', ['ZEM'], 'ZEM'],
  ['TRICYCLE', ['TRICYCLE'], 'TRICYCLE'],
  ['FLEX', ['FLEX'], 'FLEX'],
  ['BASIC', ['FLEX', 'BASIC'], 'FLEX'],
  ['CONFORT', ['FLEX', 'BASIC', 'CONFORT'], 'FLEX'],
  ['VIP', ['FLEX', 'BASIC', 'CONFORT', 'VIP'], 'FLEX'],
  // Not known: the last offer stands.
  ['ECO', ['FLEX', 'BASIC'], 'BASIC'],
  ['', ['FLEX', 'BASIC'], 'BASIC'],
])('a driver of class "%s" may offer %j', (vehicleClass, list, chosen) => {
  const provider = new UserPickupProvider();
  expect([provider.pickupList, provider.typePickup]).toEqual([[''], '']);
  provider.initPickupList('BASIC');
  provider.setTypePickup('BASIC');
  provider.initPickupList(vehicleClass);
  expect([provider.pickupList, provider.typePickup]).toEqual([list, chosen]);
});
