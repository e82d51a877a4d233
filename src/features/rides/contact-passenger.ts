// The ways from a ride to its passenger: profile, conversation and phone.
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import { callNumber } from '../../services/contact';
import { session } from '../../services/session';

export async function openProfile(page: Page, { passager }: DemandeCourse): Promise<void> {
  const failed = (error: unknown) => console.warn(`The passenger's profile is not shown. ${String(error)}`);
  const found = await act(page, 'profile', () => repository.getPersonDetails({ id: passager?.id ?? 0 }), { failed });
  if (!found) return;
  const { id, pictureVerified, profile, personne } = found.answer;
  void nav.push('UserDetails', { conducteur: { id, pictureVerified, profile, personne }, hideContact: false });
}

/** Their conversation, or a new one. */
async function findChat(passenger: number, driver: number): Promise<string> {
  const chat =
    (await FirebaseAPI.checkIfChatAlreadyExists(passenger, driver)) ||
    (await FirebaseAPI.createChat([passenger, driver]));
  if (!chat) throw new Error('There is no conversation');
  return chat;
}
export async function openChat(page: Page, { passager }: DemandeCourse): Promise<void> {
  const person = passager?.id ?? 0;
  const found = await act(page, 'chat', () => findChat(person, session.user?.id ?? 0), {
    failed: saying(t('Une erreur est survenue.')),
  });
  if (found) void nav.push('InboxItem', { chat: found.answer, person });
}

/** A ride booked for somebody else has that person's number. */
export function callPassenger(ride: DemandeCourse): void {
  const { indicatifTel = '', tel = '' } = (ride.pour_autrui ? ride : ride.passager) ?? {};
  callNumber(indicatifTel + tel);
}
