// What passengers have written about the driver, and his tickets at the support.
import type { Cast } from '../accounts/seed';
import { DAY } from '../core';
import type { World } from '../world';

export function seedOpinions({ core, files, opinions }: World, { koffi, passengers }: Cast) {
  const now = core.now();
  const words = [
    'Conduite prudente et conducteur très poli.',
    'Arrivé à l’heure, je recommande.',
    'Casque propre, trajet agréable.',
    'Bon conducteur, mais il roule un peu vite.',
  ];
  for (const [index, text] of words.entries()) {
    opinions.review({
      sender: passengers[index + 10]!.id,
      receiver: koffi.id,
      text,
      stars: index === 3 ? 3 : 5,
      at: now - (index * 9 + 2) * DAY,
    });
  }
  const old = { receiver: koffi.id, stars: 4, at: now - 400 * DAY };
  opinions.review({ ...old, sender: passengers[20]!.id, text: 'Toujours souriant.', isUndated: true });
  // Its author has left the platform.
  opinions.review({ ...old, sender: 0, text: 'Très bien.' });

  const open = opinions.openTicket(koffi, 'Le bonus de mardi n’apparaît pas sur mon portefeuille.', undefined, {
    at: now - 2 * DAY,
  });
  opinions.answerTicket(open.id, '<p>Bonjour Koffi, nous vérifions et revenons vers vous <b>aujourd’hui</b>.</p>');
  const map = 'La carte reste blanche quand je traverse le pont.';
  const solved = opinions.openTicket(koffi, map, files.drawn('paper', 3), { at: now - 20 * DAY });
  opinions.answerTicket(solved.id, '<p>C’est corrigé dans la dernière version. Merci !</p>', 'closed');
}
