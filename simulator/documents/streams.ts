// The two conversations of the document SDK: Listen tells of documents as they change, Write takes changes in order.
import { asDocumentError } from './errors';
import type { Channel, Receiver } from './channel';
import type { StoredDocument, StructuredQuery } from './query';
import { serverTime } from './store';
import type { Store, Write } from './store';
import { pathOf } from './values';

type Target = {
  read(): [path: string, document: StoredDocument][];
  /** The documents the client has, with the time of the version it has. */
  sent: Map<string, string>;
};

type AddTarget = {
  targetId: number;
  documents?: { documents: string[] };
  query?: { parent: string; structuredQuery: StructuredQuery };
  resumeToken?: string;
  readTime?: string;
};

type ListenMessage = { database: string; addTarget?: AddTarget; removeTarget?: number };

export function listen(store: Store, channel: Channel): Receiver {
  const targets = new Map<number, Target>();
  let root = '';

  function changesOf(targetId: number, target: Target) {
    const documents = new Map(target.read());
    const messages: object[] = [];
    for (const [path, document] of documents) {
      if (target.sent.get(path) === document.updateTime) continue;
      messages.push({ documentChange: { document: { name: root + path, ...document }, targetIds: [targetId] } });
    }
    for (const path of target.sent.keys()) {
      if (documents.has(path)) continue;
      const document = store.get(path);
      const name = root + path;
      const removedTargetIds = [targetId];
      if (document) messages.push({ documentChange: { document: { name, ...document }, removedTargetIds } });
      else messages.push({ documentDelete: { document: name, readTime: serverTime(), removedTargetIds } });
    }
    target.sent = new Map([...documents].map(([path, document]) => [path, document.updateTime]));
    return messages;
  }

  function add({ targetId, documents, query, resumeToken, readTime }: AddTarget) {
    const paths = (documents?.documents ?? []).map(pathOf);
    const parent = pathOf(query?.parent ?? '');
    const read = () => {
      if (query) return store.query(parent, query.structuredQuery);
      return paths.flatMap(path => {
        const document = store.get(path);
        return document ? [[path, document] as [string, StoredDocument]] : [];
      });
    };
    const target: Target = { read, sent: new Map() };
    const targetIds = [targetId];
    try {
      if (query) store.checkQuery(parent, query.structuredQuery);
      for (const path of paths) store.checkRead(path);
      const changes = changesOf(targetId, target);
      targets.set(targetId, target);
      channel.send(
        { targetChange: { targetChangeType: 'ADD', targetIds } },
        // A client that comes back may hold documents that were deleted meanwhile: it starts afresh.
        ...(resumeToken || readTime ? [{ targetChange: { targetChangeType: 'RESET', targetIds } }] : []),
        ...changes,
        { targetChange: { targetChangeType: 'CURRENT', targetIds, ...asOfNow() } },
        consistent(),
      );
    } catch (error) {
      const { code, message } = asDocumentError(error);
      channel.send({ targetChange: { targetChangeType: 'REMOVE', targetIds, cause: { code, message } } });
    }
  }

  const unwatch = store.watch(() => {
    const messages = [...targets].flatMap(([targetId, target]) => changesOf(targetId, target));
    if (messages.length > 0) channel.send(...messages, consistent());
  });

  return {
    receive({ database, addTarget, removeTarget }: ListenMessage) {
      root = `${database}/documents/`;
      if (addTarget) add(addTarget);
      if (removeTarget === undefined) return;
      targets.delete(removeTarget);
      channel.send({ targetChange: { targetChangeType: 'REMOVE', targetIds: [removeTarget] } });
    },
    ended: unwatch,
  };
}

function asOfNow() {
  const readTime = serverTime();
  return { readTime, resumeToken: Buffer.from(readTime).toString('base64') };
}

/** Only this makes the client show what it was sent before. */
function consistent() {
  return { targetChange: { targetChangeType: 'NO_CHANGE', targetIds: [], ...asOfNow() } };
}

// An open Write channel takes one of the browser's six connections, and the client opens a new one when it needs it.
const IDLE_MS = 1000;

/** `isLost` tells whether the line breaks before this reply. */
export function write(store: Store, channel: Channel, isLost: () => boolean): Receiver {
  let idle: NodeJS.Timeout | undefined;

  return {
    receive({ writes }: { writes?: Write[] }) {
      const streamToken = Buffer.from(serverTime()).toString('base64');
      if (!writes) return channel.send({ streamId: '1', streamToken });
      if (writes.length === 0) return;
      clearTimeout(idle);
      try {
        const done = store.commit(writes, true);
        if (isLost()) return channel.end('stop');
        channel.send({ streamToken, ...done });
        idle = setTimeout(() => channel.end('close'), IDLE_MS).unref();
      } catch (error) {
        const { code, message, status } = asDocumentError(error);
        // The client sends what came after the refused batch again, on a new channel.
        channel.end({ error: { code, message, status } });
      }
    },
    ended: () => clearTimeout(idle),
  };
}
