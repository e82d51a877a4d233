// Opens the driver's conversation with somebody else: theirs, or a new one.
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
import { t } from '../lib/translation';
import { session } from '../services/session';
import { act } from '../flow/act';
import { saying } from '../flow/errors';
import { showMessage } from '../flow/messages';
import { nav } from '../flow/navigator';
import type { Page, Transition } from '../flow/page';
import { checkProfile } from './profile-check';

/** An empty text where none could be made. */
async function find(person: number): Promise<string> {
  const me = session.user?.id ?? 0;
  return (await FirebaseAPI.checkIfChatAlreadyExists(me, person)) || FirebaseAPI.createChat([person, me]);
}

/** What is under way, by driver and person: two searches at once would each make a conversation. */
const searches = new Map<string, Promise<string>>();

function findOnce(person: number): Promise<string> {
  const both = `${session.user?.id} ${person}`;
  const search = searches.get(both) ?? find(person).finally(() => searches.delete(both));
  searches.set(both, search);
  return search;
}

const failQuietly = (error: unknown) => console.warn(`No conversation was looked for. ${String(error)}`);

export async function openConversation(
  page: Page,
  person: number,
  transition?: Transition,
  failed: (error: unknown) => unknown = failQuietly,
): Promise<void> {
  const found = await act(page, 'chat', () => findOnce(person), { givesUp: true, failed });
  if (found?.answer) void nav.push('InboxItem', { chat: found.answer, person }, transition);
  else if (found) void showMessage(t('Une erreur est survenue.'), 'error');
}

/** Writes to somebody who does not know the driver yet: their own profile has to be whole. Two taps open one conversation. */
export async function contact(
  page: Page,
  person: number,
  question: Parameters<typeof checkProfile>[1],
  transition?: Transition,
): Promise<void> {
  const open = async () => {
    if (await checkProfile(page, question))
      await openConversation(page, person, transition, saying(t('Une erreur est survenue.')));
  };
  await act(page, 'contact', open, { wait: false });
}
