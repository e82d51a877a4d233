/*
 * Signs in as the owner of the sample vehicles and refuses, one by one, the rental requests still
 * unanswered in the notifications, expecting each call to succeed.
 */
import { expect, test } from 'vitest';
import { startBackEnd } from '../testing';

test('whoever looks through the requests of the sample world can still answer those that ask for it', async () => {
  const at = startBackEnd();
  const { user, call } = await at.signIn('0161000004');
  const asking = at.documents
    .find('notificationstaxi', [['receiver', '==', user.id]])
    .filter(({ data }) => String(data.type).startsWith('carsharing_request_to_conducteur') && data.used !== true);
  // The seed makes two for the car; the settled ones are marked as used and drop out.
  expect(asking).toHaveLength(2);
  for (const { data } of asking) {
    const { idReservation, idClient } = data.data as Record<string, number>;
    expect(await call('POST', '/location/action', { idReservation, idClient, action: 0 })).toMatchObject({
      status: 200,
    });
  }
});
