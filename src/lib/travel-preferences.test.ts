import { expect, test } from 'vitest';
import { preferenceText } from './travel-preferences';

test.each([
  ['userType', 'TAXIMAN', 'Je suis un taxi'],
  ['smokeInCar', 'NEVER', 'Je ne fume jamais en voiture'],
  ['smokeInCar', 'never', ''],
  ['userType', 'constructor', ''],
  ['eatInCar', undefined, ''],
] as const)('%s, answered %s, says "%s"', (habit, answer, sentence) => {
  expect(preferenceText(habit, answer)).toBe(sentence);
});
