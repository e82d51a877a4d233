import { expect, test } from 'vitest';
import { simulatePhone } from '../phone/simulated';
import { nav } from '../flow/navigator';
import { showInvoice } from './show-invoice';

const phone = simulatePhone();

test.each([
  ['for the driver who waits for it', () => {}, 1],
  ['not for one whom a ride has led home', () => void nav.clearTo('HomePage', { start: 'INSIDE' }), 0],
  ['not over what has come in front', () => void nav.push('Wallet'), 0],
])('an invoice opens %s', async (_, happen, opened) => {
  phone.documents.length = 0;
  void nav.restart('Courses');
  let finish!: (file: File) => void;
  const shown = showInvoice(
    nav.top!,
    () => new Promise(done => (finish = done)),
    () => expect.unreachable(),
  );
  happen();
  finish(new File([], 'Facture.pdf'));
  await shown;
  expect(phone.documents).toHaveLength(opened);
});
