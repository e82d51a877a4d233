// Marks a notification as read once its page has opened.
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import type { AppNotification } from '../../../data/documents/queries';
import { nav } from '../../../flow/navigator';
import { Stamp } from '../../../lib/stamp';
import { notifications } from '../../../phone/notifications';

export class _NotificationItemState {
  readonly #id: string;

  constructor(id: string) {
    this.#id = id;
  }

  read = (): void => {
    notifications.clearAll().catch(error => console.warn(`A notification stays where it is. ${String(error)}`));
    FirebaseAPI.seeNotification(this.#id);
  };
}

export function openSchoolTrips({ data }: AppNotification): void {
  const { date_depart: departure } = (data?.voyage ?? {}) as { date_depart?: unknown };
  const dateDepart = Stamp.parse(String(departure));
  void nav.push('HistoriqueKidway', dateDepart && { dateDepart });
}

export const openPhoto = (address: string): void => void nav.push('PhotoViewer', { address });
