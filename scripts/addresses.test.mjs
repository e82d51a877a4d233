import { lookup } from 'node:dns/promises';
import { expect, test, vi } from 'vitest';
import { findAddresses } from './addresses.mjs';

vi.mock('node:dns/promises');

test('a name found before stays within reach while the system finds nothing, or is busy with dead ones', async () => {
  const found = [{ address: '192.0.2.1', family: 4 }];
  vi.mocked(lookup).mockResolvedValueOnce(found);
  expect(await findAddresses('api')).toBe(found);
  vi.mocked(lookup).mockRejectedValueOnce(new Error('ENOTFOUND'));
  expect(await findAddresses('api')).toBe(found);

  vi.mocked(lookup).mockReturnValue(new Promise(() => undefined));
  for (let phone = 0; phone < 200; phone++) void findAddresses('dead');
  expect(await findAddresses('api')).toBe(found);
  expect(vi.mocked(lookup).mock.calls.filter(([name]) => name === 'dead')).toHaveLength(1);
});
