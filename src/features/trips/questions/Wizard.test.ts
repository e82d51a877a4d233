import { expect, test, vi } from 'vitest';
import { messages } from '../../../flow/messages';
import { Page } from '../../../flow/page';
import { simulatePhone } from '../../../phone/simulated';
import { Wizard } from './Wizard';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test.each<[string, (wizard: Wizard) => unknown, moves: boolean]>([
  ['waits', () => undefined, true],
  ['answers anew', wizard => wizard.stopWaiting(), false],
  ['goes back', wizard => wizard.goToPrev(), false],
  ['goes back and comes again', wizard => (wizard.goToPrev(), wizard.goToNext()), false],
  [
    'asks for something else',
    wizard =>
      wizard.ask(
        'other',
        () => new Promise(() => {}),
        () => {},
      ),
    false,
  ],
  [
    'asks for the same again',
    wizard => (
      wizard.stopWaiting(),
      wizard.ask(
        'slot',
        async () => {},
        () => {},
      )
    ),
    true,
  ],
])('whether a late answer counts for a driver who has hidden the wait dialog, and %s', async (_, move, moves) => {
  for (const isGood of [true, false]) {
    const page = new Page('PublishTravel', {});
    const wizard = new Wizard(page);
    wizard.goBackTo('DepartureTimeWidget');
    let end = () => {};
    const call = () => new Promise<void>((answer, fail) => (end = isGood ? answer : () => fail(new Error('no reply'))));
    void wizard.ask('slot', call, wizard.goToNext);
    page.layers.at(-1)!.back();
    void move(wizard);
    const before = wizard.question;
    end();
    await phone.tick(10);
    expect(wizard.question).toBe(moves && isGood ? 'VehicleChoicePage' : before);
    expect(messages.current?.text).toBe(moves && !isGood ? 'Une erreur est survenue.' : undefined);
    messages.clearError();
  }
});
