import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../data/http';
import { repository } from '../data/repository';
import { simulatePhone } from '../phone/simulated';
import { keyOf } from '../services/errands/errands';
import { kind } from '../services/errands/kind';
import { Entry } from './entry';
import { send } from './errand';
import { keepTyped } from './keep-typed';
import { Page } from './page';

const phone = simulatePhone();

/** A form that opens with a name which the platform knows. */
async function open(form = 'form') {
  const page = new Page('DevelopmentPage', {});
  const fields = { name: new Entry({ start: 'Afi' }), job: new Entry() };
  const forget = keepTyped(page, form, fields);
  const texts = () => [fields.name.text, fields.job.text];
  return { page, ...fields, forget, texts };
}

test('what was typed is there again until it has been sent', async () => {
  const first = await open();
  await phone.tick(1);
  first.job.type('Conductrice');
  await phone.tick(1);
  // The phone closes the app without a word to the page.
  const second = await open();
  second.name.type('Afiavi');
  await vi.waitFor(() => expect(second.texts()).toEqual(['Afiavi', 'Conductrice']));
  expect(await repository.fetchTyped('another form')).toEqual({});
  second.forget();
  await phone.tick(1);
  const third = await open();
  await phone.tick(1);
  expect(third.texts()).toEqual(['Afi', '']);
});

test.each([
  ['has arrived', true, ''],
  ['has not arrived', false, 'Conductrice'],
])(
  'what was on its way when its page closed does not come back before its outcome: it %s',
  async (_, isSent, found) => {
    const first = await open();
    await phone.tick(1);
    first.job.type('Conductrice');
    await phone.tick(1);
    let answer = () => {};
    const form = kind({ name: 'test.form', call: () => new Promise<void>(done => (answer = done)), thing: () => 'it' });
    void send(first.page, form, undefined);
    first.page.end(undefined);
    const second = await open();
    await phone.tick(1);
    expect(second.texts()).toEqual(['Afi', '']);
    if (isSent) first.forget();
    answer();
    await phone.tick(1);
    expect(second.texts()).toEqual(['Afi', found]);
    second.forget();
    await phone.tick(1);
  },
);

test.each([
  ['stays when the former one arrives', false, 'Couturière'],
  ['takes nothing from the former one when the driver leaves it', true, 'Conductrice'],
])('a form that is opened while a former one is on its way %s', async (_, isLeft, found) => {
  let end = () => {};
  const refusal = new HttpFailure('POST /x', 400);
  const call = () => new Promise<void>((done, fail) => (end = isLeft ? () => fail(refusal) : done));
  const errand = kind({ name: 'test.next', call, thing: () => 'it' });
  const form = keyOf(errand, undefined);
  const first = await open(form);
  await phone.tick(1);
  first.job.type('Conductrice');
  await phone.tick(1);
  void send(first.page, errand, undefined);
  first.page.end(undefined);
  const second = await open(form);
  second.job.type('Couturière');
  await phone.tick(1);
  if (isLeft) second.forget();
  end();
  await phone.tick(1);
  expect(second.job.text).toBe('Couturière');
  second.page.end(undefined);
  const third = await open(form);
  await phone.tick(1);
  expect(third.job.text).toBe(found);
  third.forget();
});

test('what has come back into a new form is taken out when the platform turns out to have it', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const lost = () => Promise.reject<never>(new HttpFailure('POST /x'));
  const find = vi.fn<() => Promise<boolean>>(lost);
  const errand = kind({ name: 'test.found', call: lost, find, thing: () => 'it' });
  const first = await open(keyOf(errand, undefined));
  await phone.tick(1);
  first.job.type('Conductrice');
  await phone.tick(1);
  await send(first.page, errand, undefined);
  first.page.end(undefined);
  const second = await open(keyOf(errand, undefined));
  await phone.tick(1);
  expect(second.texts()).toEqual(['Afi', 'Conductrice']);
  find.mockResolvedValue(true);
  await phone.tick(15_000);
  expect(second.texts()).toEqual(['Afi', '']);
});

test('what the driver has erased does not come back', async () => {
  const found = [];
  for (const text of ['Conductrice', '', '']) {
    const { job } = await open();
    await phone.tick(1);
    found.push(job.text);
    job.type(text);
    await phone.tick(1);
  }
  expect(found).toEqual(['', 'Conductrice', '']);
});

test('it goes with its driver', async () => {
  const { job } = await open();
  await phone.tick(1);
  job.type('Conductrice');
  await vi.waitFor(async () => expect(await repository.fetchTyped('form')).toEqual({ job: 'Conductrice' }));
  await repository.logOutUser();
  expect(await repository.fetchTyped('form')).toEqual({});
});
