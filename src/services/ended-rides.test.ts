import { expect, test, vi } from 'vitest';
import type { Mock } from 'vitest';
import { http } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { User } from '../records/account';
import { DemandeCourse } from '../records/ride';
import { endedRides } from './ended-rides';
// The app fetches it for its first invoice, which would take a while here, too.
import './invoices/jobs';
import { PdfInvoiceApiCourse } from './invoices/ride';
import { session } from './session';

const phone = simulatePhone();
const signIn = (id: number) => session.start(User.fromJson({ id, tokenSalt: `token ${id}` }));
const ride = DemandeCourse.fromJson({ id: 5, statut: 'TERMINEE', passager: { id: 2 } });
const invoice = new File([], 'Facture.pdf');
const look = vi.spyOn(repository, 'getDemandeCourse').mockResolvedValue(ride);
const draw = vi.spyOn(PdfInvoiceApiCourse, 'generate').mockResolvedValue(invoice);

test.each<[string, Mock, unknown]>([
  ['it was drawn', draw, invoice],
  ['the platform was asked about its ride', look, ride],
])(
  'an invoice waits for its driver, who has signed out while %s, and does not go out in the name of the next',
  async (_, step, answer) => {
    let goOn = () => {};
    step.mockClear().mockReturnValueOnce(new Promise(done => (goOn = () => done(answer))));
    const senders: unknown[] = [];
    vi.spyOn(repository, 'sendFacture').mockImplementation(async () => void senders.push(http.token));

    await signIn(7);
    await endedRides.remember(5);
    void endedRides.findUnseen();
    await vi.waitFor(() => expect(step).toHaveBeenCalled());
    await signIn(8);
    goOn();
    await phone.tick(0);
    expect(await endedRides.findUnseen()).toBeUndefined();
    await signIn(7);
    expect(await endedRides.findUnseen()).toBe(ride);
    await vi.waitFor(() => expect(senders).toEqual(['token 7']));
  },
);

test('an invoice that arrives while the home screen looks at its ride does not go out again', async () => {
  await signIn(7);
  await endedRides.remember(5);
  let arrive = () => {};
  const send = vi.spyOn(repository, 'sendFacture').mockReset();
  send.mockReturnValueOnce(new Promise(done => (arrive = done)));
  const billed = endedRides.bill(ride);
  look.mockImplementationOnce(async () => {
    arrive();
    await billed;
    return ride;
  });
  expect(await endedRides.findUnseen()).toBe(ride);
  await phone.tick(0);
  expect(send).toHaveBeenCalledOnce();
});

test('a ride that an earlier release has kept is shown to its own driver only', async () => {
  await signIn(7);
  await repository.changeEndedRides(() => [{ id: 5, isBilled: true }]);
  await signIn(8);
  expect(await endedRides.findUnseen()).toBeUndefined();
  await signIn(7);
  expect(await endedRides.findUnseen()).toBe(ride);
});
