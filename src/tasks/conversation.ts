// Opens the driver's conversation with somebody else: theirs, or a new one.
import { FirebaseAPI } from '../data/documents/FirebaseAPI';
import { t } from '../lib/translation';
import { session } from '../services/session';
import { act } from '../flow/act';
import { saying } from '../flow/errors';
import { nav } from '../flow/navigator';
import type { Page, Transition } from '../flow/page';
import { checkProfile } from './profile-check';

async function find(person: number): Promise<string> {
  const me = session.user?.id ?? 0;
  const chat = (await FirebaseAPI.checkIfChatAlreadyExists(person, me)) || (await FirebaseAPI.createChat([person, me]));
  if (!chat) throw new Error('There is no conversation');
  return chat;
}

/** What is under way, by person: two searches at once would each make a conversation. */
const searches = new Map<number, Promise<string>>();

function findOnce(person: number): Promise<string> {
  const search = searches.get(person) ?? find(person).finally(() => searches.delete(person));
  searches.set(person, search);
  return search;
}

export async function openConversation(page: Page, person: number, transition?: Transition): Promise<void> {
  const found = await act(page, 'chat', () => findOnce(person), {
    givesUp: true,
    failed: saying(t('Une erreur est survenue.')),
  });
  if (found) void nav.push('InboxItem', { chat: found.answer, person }, transition);
}

/** Writes to somebody who does not know the driver yet: their own profile has to be whole. Two taps open one conversation. */
export async function contact(
  page: Page,
  person: number,
  question: Parameters<typeof checkProfile>[1],
  transition?: Transition,
): Promise<void> {
  const open = async () => {
    if (await checkProfile(page, question)) await openConversation(page, person, transition);
  };
  await act(page, 'contact', open, { wait: false });
}
