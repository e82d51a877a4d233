// The log of requests: method, path, status and time, and nothing that is anybody's secret.

export interface Entry {
  id: number;
  /** When it came, as ISO text. */
  at: string;
  method: string;
  /** Without its query, and with long numbers (phones, cards) left out. */
  path: string;
  /** The id under which the app's own server passes it on once. */
  errand?: string | undefined;
  /** None while it waits, 0 when it got no answer. */
  status?: number;
  /** How long the answer took, in milliseconds. */
  ms?: number;
}

const KEPT = 2000;

export type Log = ReturnType<typeof createLog>;

export function createLog() {
  let entries: Entry[] = [];
  // Later than every number before a restart: whoever follows the log notices nothing of it.
  let last = Date.now();
  return {
    /** Notes what has come; the function given back notes its end. */
    add(method: string, address: string, errand?: string) {
      const path = address.split('?', 1)[0]!.replace(/\d{8,}/g, '…');
      const entry: Entry = { id: ++last, at: new Date().toISOString(), method, path, errand };
      const start = performance.now();
      entries.push(entry);
      if (entries.length > KEPT * 1.5) entries = entries.slice(-KEPT);
      return (status: number) => {
        entry.status = status;
        entry.ms = Math.round((performance.now() - start) * 10) / 10;
      };
    },
    after: (id = 0) => entries.filter(entry => entry.id > id),
    reset() {
      entries = [];
    },
  };
}
