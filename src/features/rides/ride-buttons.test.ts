import { expect, test } from 'vitest';
import { DemandeCourse } from '../../records/ride';
import { buttonsOf } from './ride-buttons';

const debutAttente = '2026-03-11T10:05:40';
const pauseRequested = true;
const typeCourse = 'HORAIRE';

test.each([
  ['ACCEPTEE', {}, ['arrive', 'cancel']],
  ['ACCEPTEE', { debutAttente }, ['start', 'cancel']],
  ['ENCOURS', {}, ['pause', 'finish']],
  ['PROXIMITE', {}, ['pause', 'finish']],
  ['PROXIMITE', { pauseRequested }, ['acceptPause', 'refusePause']],
  ['ENCOURS', { pauseRequested, typeCourse }, ['finish']],
  ['PAUSE', {}, ['endPause']],
  ['PAUSE', { pauseRequested }, []],
  ['PAUSE', { typeCourse }, []],
  ['TERMINEE', { typeCourse }, ['invoice']],
  ['ANNULEE', {}, []],
  ['ATTENTE', {}, []],
  ['EXPIREE', {}, []],
])('%s %o offers %j', (statut, more, buttons) => {
  expect(buttonsOf(DemandeCourse.fromJson({ statut, ...more }))).toEqual(buttons);
});
