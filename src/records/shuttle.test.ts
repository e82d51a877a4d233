import { expect, test } from 'vitest';
import { AeroportTravel } from './shuttle';

test('nothing in a shuttle ride has a default', () => {
  const written = AeroportTravel.toJson(AeroportTravel.fromJson({}));
  expect(new Set(Object.values(written))).toEqual(new Set([null]));
});

test('what is carried comes back as it was received', () => {
  const json = { tva: '18', vehiculeId: { id: 4 }, recu: [1], dateheure_depart_choisie: '2024-05-02T07:50:00Z' };
  expect(AeroportTravel.toJson(AeroportTravel.fromJson(json))).toMatchObject({
    ...json,
    dateheure_depart_choisie: '2024-05-02T07:50:00.000Z',
  });
});
