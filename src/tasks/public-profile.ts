// Opens the public profile of somebody else.
import { repository } from '../data/repository';
import { act } from '../flow/act';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';

const silent = (error: unknown) => console.warn(`A profile is not shown. ${String(error)}`);

/** `hideContact` leaves out the way to a conversation, where the driver comes from a screen that offers it. */
export async function openProfile(page: Page, person: number, hideContact = false, failed = silent): Promise<void> {
  const read = () => repository.getPersonDetails({ id: person });
  const found = await act(page, 'profile', read, { givesUp: true, failed });
  if (!found) return;
  const { pictureVerified, profile, personne } = found.answer;
  void nav.push('UserDetails', { conducteur: { id: person, pictureVerified, profile, personne }, hideContact });
}
