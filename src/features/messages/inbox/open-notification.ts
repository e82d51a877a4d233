// Where a tap on a notification leads.
import type { Found } from '../../../data/documents/database';
import type { AppNotification } from '../../../data/documents/queries';
import { nav } from '../../../flow/navigator';

export function openNotification(message: Found<AppNotification>): void {
  const { id, type, receiver, data = {} } = message;
  const rated = { data, notification: id };
  if (type === 'location_notation') void nav.push('TrajetNoteLocation', rated);
  // The platform writes one of the two ids as a text.
  else if (type === 'trajet_end' && String(receiver) === String(data.idConducteur))
    void nav.push('TrajetNoteConducteur', rated);
  else if (type === 'trajet_end') void nav.push('TrajetNotePassager', rated);
  else void nav.push('NotificationItem', { message });
}
