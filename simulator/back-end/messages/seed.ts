// The driver's inbox, and a passenger who has written to him.
import type { Cast } from '../accounts/seed';
import { HOUR } from '../core';
import type { World } from '../world';

export function seedMessages({ core, accounts, messages }: World, { koffi, passengers }: Cast) {
  const { documents } = core.services;
  for (const { id, identity } of accounts.all.values()) {
    documents.set(`tokens/${id}`, { username: `${identity.firstname} ${identity.lastname[0]}`, tokens: [] });
  }
  const inbox = { kind: 'information', quiet: true };
  const welcome = 'Bienvenue parmi les conducteurs ! Votre compte est <b>validé</b>.';
  messages.notify(koffi.id, { ...inbox, text: welcome, at: koffi.joined, seen: true });
  const rain = 'Pluie annoncée cet après-midi : roulez prudemment et couvrez votre passager.';
  messages.notify(koffi.id, { ...inbox, text: rain, at: core.now() - 3 * HOUR });

  const passenger = passengers[0]!;
  const chat = documents.add('messages', { users: [passenger.id, koffi.id] });
  documents.add(`messages/${chat}/chats`, {
    text: 'Bonjour, peut-on partir à 15 h pour Porto-Novo ?',
    date: new Date(core.now() - HOUR),
    seen: false,
    sender: passenger.id,
    receiver: koffi.id,
    senderName: `${passenger.identity.firstname} ${passenger.identity.lastname[0]}`,
  });
}
