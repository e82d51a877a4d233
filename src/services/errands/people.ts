// What the driver says of others, of themselves, and to the support.
import { FirebaseAPI } from '../../data/documents/FirebaseAPI';
import { repository } from '../../data/repository';
import { t } from '../../lib/translation';
import { screenPicture } from '../../phone/screen-picture';
import type { Line } from '../../phone/screen-picture';
import { isObject } from '../../records/codec';
import type { FeedBack } from '../../records/ticket';
import { kind } from './kind';

/** Who is rated, and for which trip or rental. */
export interface Rated {
  as: keyof typeof ratings;
  about: number;
  idReceiver: number;
  idVehicule?: number | null;
}
interface Rating {
  hasReview(rated: Rated): Promise<boolean>;
  post(written: { avis: string; rating: number }, rated: Rated): Promise<void>;
}
const ratings = {
  traveller: {
    hasReview: ({ about: trajet, idReceiver }) => repository.checkAvisPosted({ trajet, idReceiver }),
    post: (written, { about: idTrajet, idReceiver }) => repository.postAvis({ ...written, idTrajet, idReceiver }),
  },
  owner: {
    hasReview: ({ about: location, idReceiver }) => repository.checkAvisParticulier({ idReceiver, location }),
    post: (written, { about: location, idReceiver }) =>
      repository.postAvisLocationParticulier({ ...written, idReceiver, location }),
  },
  agency: {
    hasReview: ({ about: location, idReceiver }) => repository.checkAvisAgence({ idReceiver, location }),
    post: (written, { idVehicule = null }) => repository.postAvisLocation({ ...written, idVehicule }),
  },
} satisfies Record<string, Rating>;

export const hasReview = (rated: Rated): Promise<boolean> => ratings[rated.as].hasReview(rated);

export const review = kind({
  name: 'people.review',
  to: ({ as, about, idReceiver }) => `${as} ${about} ${idReceiver}`,
  call: ({ avis, rating, ...rated }: Rated & { avis: string; rating: number }) =>
    ratings[rated.as].post({ avis, rating }, rated),
  find: hasReview,
  thing: () => t('Votre avis'),
});

export const report = kind({
  name: 'people.report',
  to: ({ about }) => about,
  call: ({ motif, contenu }: { about: number | undefined; motif: string; contenu: string }) =>
    repository.signalProfil({ motif, contenu }),
  thing: () => t('Votre signalement'),
  mayRepeat: true,
});

export const habits = kind({
  name: 'people.habits',
  call: (answers: Parameters<typeof repository.addUserPreferences>[0]) => repository.addUserPreferences(answers),
  thing: () => t('Vos préférences'),
  mayRepeat: true,
});

/** A ticket at the support, with what the driver has drawn on a picture of the screen. */
interface Ticket {
  description: string;
  picture: Blob;
  /** Tells it from another picture: as JSON they look the same. */
  pictureId: number;
  lines: readonly Line[];
}
export const ticket = kind({
  name: 'people.ticket',
  prepare: ({ picture, lines }: Ticket) => screenPicture.draw(picture, lines),
  call({ description }: Ticket, picture: Blob) {
    const form = new FormData();
    form.append('description', description);
    form.append('isImage', 'true');
    form.append('origine', 'zuri');
    form.append('image', new File([picture], 'ecran.jpg', { type: picture.type }));
    return repository.sendFeedback(form);
  },
  thing: () => t('Votre demande au support'),
  mayRepeat: true,
  isSecret: true,
});

export const reopening = kind({
  name: 'people.reopening',
  to: ({ ticketId }) => ticketId,
  call: (given: { ticketId: number }) => repository.reOpenFeedback(given),
  find: async given => (await repository.getFeedbackDetails(given)).status !== 'closed',
  thing: () => t('Réouverture du ticket'),
});

export const timesSaid = ({ responses = [] }: Partial<FeedBack>, text: string): number =>
  responses.filter(one => isObject(one) && one.owner !== 'AGENT' && String(one.response).trim() === text.trim()).length;

/** `before` is how often the driver had said the same. */
export const reply = kind({
  name: 'people.reply',
  to: ({ ticketId }) => ticketId,
  call: ({ ticketId, response }: { ticketId: number; response: string; before: number }) =>
    repository.sendResponseFeedback({ idTicket: ticketId, response }),
  find: async ({ ticketId, response, before }) =>
    timesSaid(await repository.followFeedback({ ticketId }), response) > before,
  thing: () => t('Votre message au support'),
});

/** Puts all conversations and notifications away. */
export const emptying = kind({
  name: 'people.emptying',
  call: ({ driver }: { driver: number }) => FirebaseAPI.removeUserChats(driver),
  thing: () => t('Suppression des notifications et messages'),
  mayRepeat: true,
});
