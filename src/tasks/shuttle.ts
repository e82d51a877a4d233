// Opens an airport shuttle ride, as the platform knows it at this moment.
import { repository } from '../data/repository';
import { t } from '../lib/translation';
import { act } from '../flow/act';
import { orSignInAgain, saying } from '../flow/errors';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';

/** Tells whether it could be opened. */
export async function openShuttle(page: Page, id: number): Promise<boolean> {
  const found = await act(page, 'shuttle', () => repository.detailsCourseAeroport({ id }), {
    givesUp: true,
    failed: orSignInAgain(saying(t('Une erreur est survenue. Veuillez réessayer.'))),
  });
  if (found) void nav.push('DetailsCourseNavette', { travelRequest: found.answer });
  return found !== undefined;
}
