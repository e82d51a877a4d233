// What drivers and passengers have written about each other, and the driver's tickets at the support.
import type { Cast } from '../accounts/seed';
import { DAY, HOUR } from '../core';
import type { World } from '../world';

/** Of the passengers, by colleagues of the driver. */
const PRAISE = [
  ['Toujours à l’heure, et de bonne humeur.', 5],
  ['Attendait déjà au bord de la route, merci.', 4],
  ['Un peu en retard, mais m’avait prévenu.', 3],
] as const;

export function seedOpinions({ accounts, core, files, opinions }: World, { koffi, passengers }: Cast) {
  // One reading of the clock serves all dates below, so their distances are exact.
  const now = core.now();
  const words = [
    'Conduite prudente et conducteur très poli.',
    'Arrivé à l’heure, je recommande.',
    'Casque propre, trajet agréable.',
    'Bon conducteur, mais il roule un peu vite.',
  ];
  // Passengers 10 to 13 judge the driver, 2, 11, 20 and 29 days ago. Going through review() also
  // updates his average and his count of votes.
  for (const [index, text] of words.entries()) {
    opinions.review({
      sender: passengers[index + 10]!.id,
      receiver: koffi.id,
      text,
      stars: index === 3 ? 3 : 5,
      at: now - (index * 9 + 2) * DAY,
    });
  }
  // Shared by two old reviews. Their senders must differ, or the second would be refused as a
  // repetition.
  const old = { receiver: koffi.id, stars: 4, at: now - 400 * DAY };
  opinions.review({ ...old, sender: passengers[20]!.id, text: 'Toujours souriant.', isUndated: true });
  // Its author has left the platform.
  opinions.review({ ...old, sender: 0, text: 'Très bien.' });

  const colleagues = [...accounts.all.values()].filter(({ played }) => played);
  for (const [index, { id: receiver }] of passengers.entries()) {
    // The number of reviews varies with the index: passengers 0, 1, 2 and 3 get two, three, none
    // and one, then it starts over.
    for (const [place, [text, stars]] of PRAISE.slice(0, (index + 2) % 4).entries()) {
      const at = now - (place * 30 + index + 1) * DAY;
      // Adding the place gives each review of a passenger another author, provided there are at
      // least three colleagues. The same author twice would end the seeding with a 409.
      opinions.review({ sender: colleagues[(index + place) % colleagues.length]!.id, receiver, text, stars, at });
    }
  }

  const ticket = (days: number, text: string, picture: string, more = {}) =>
    opinions.openTicket(koffi, text, picture, { at: now - days * DAY, ...more });
  const map = ticket(20, 'La carte reste blanche quand je traverse le pont.', files.drawn('paper', 3));
  // Answers are kept in the order of these calls, not sorted by date, so older ones must come
  // first.
  opinions.answerTicket(map.id, '<p>Merci, nous cherchons.</p>', { at: now - 19 * DAY });
  const solved = '<p>C’est corrigé dans la dernière version. Merci !</p>';
  opinions.answerTicket(map.id, solved, { at: now - 17 * DAY, state: 'closed' });
  // Pages of the app are tried with this one.
  const bonus = ticket(2, 'Le bonus de mardi n’apparaît pas sur mon portefeuille.', files.drawn('paper', 5), {
    id: 201,
  });
  const soon = '<p>Bonjour Koffi, nous vérifions et revenons vers vous <b>demain</b>.</p>';
  opinions.answerTicket(bonus.id, soon, { at: now - DAY });
  // Pushed directly because replyToTicket would stamp it with the present time. This one is 23
  // hours old, an hour after the agent's answer.
  bonus.answers.push({ byAgent: false, text: 'D’accord, merci.', at: now - DAY + HOUR });
}
