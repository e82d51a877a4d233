// How the platform reaches a person: a notification document, and a push message that names it.
import type { Json } from '../core';
import type { World } from '../world';

export function createMessages({ core }: World) {
  const { services, now } = core;
  const path = (id: string) => `notificationstaxi/${id}`;
  function push(user: number, inner: object, notification?: { title: string; body: string }) {
    services.push(user, { type_alert: 'notifcation', data: JSON.stringify(inner) }, notification);
  }
  return {
    push,
    /** Gives the document's id. `quiet` writes the document only. */
    notify(
      receiver: number,
      notice: {
        kind: string;
        type?: string;
        text: string;
        /** Its times are time stamps. */
        data?: Record<string, Json | Date>;
        at?: number;
        seen?: boolean;
        quiet?: boolean;
        /** Further fields: a picture or a video. */
        more?: object;
      },
    ): string {
      const { kind, type = 'system_notification', text, data = {}, at = now(), seen = false } = notice;
      const id = services.documents.add('notificationstaxi', {
        receiver,
        type,
        secondTypeNotif: kind,
        text,
        data,
        seen,
        date: new Date(at),
        ...notice.more,
      });
      if (!notice.quiet) {
        const body = text.replace(/<[^>]*>/g, '');
        push(receiver, { type, secondTypeNotif: kind, data: { ...data, docId: id } }, { title: 'Kavindo', body });
      }
      return id;
    },
    /** Changes fields of a notification that may have been deleted meanwhile. */
    changeNotice(id: string, fields: Record<string, unknown>) {
      if (services.documents.get(path(id))) services.documents.update(path(id), fields);
    },
  };
}
