// Calls in the document database: a document for each, by which both phones know how far it has come.
import { settings } from '../../lib/settings';
import { Stamp } from '../../lib/stamp';
import { closing } from '../../phone/closing';
import { liveDocument, liveQuery, openDatabase } from './database';
import { queries } from './queries';
import type { VoiceCall } from './queries';

const ended = () => ({ isActive: false, endTime: Stamp.local().toIso() });

export const calls = {
  listen: (receiver: number) => liveQuery(queries.incomingCalls(String(receiver))),
  follow: (channel: string) => liveDocument<VoiceCall>(`voice_calls/${channel}`),

  /** Rings at the other side. Without an answer from the database nothing is written that would ring an hour later. */
  async place(call: VoiceCall, signal: AbortSignal): Promise<void> {
    const { db, doc, getDocFromServer, setDoc } = await openDatabase();
    const document = doc(db, 'voice_calls', call.channelId);
    await getDocFromServer(document);
    signal.throwIfAborted();
    setDoc(document, call).catch(error => console.warn(`A call does not ring. ${String(error)}`));
  },
  async accept(channel: string): Promise<void> {
    const { db, doc, updateDoc } = await openDatabase();
    await updateDoc(doc(db, 'voice_calls', channel), { isAccepted: true });
  },
  async end(channel: string): Promise<void> {
    const { db, doc, updateDoc } = await openDatabase();
    await updateDoc(doc(db, 'voice_calls', channel), ended());
  },

  /** The same for a page that is about to go: the request outlives it. */
  endWithPage(channel: string): void {
    const { firebaseProject: project, firebaseApiKey: key } = settings;
    const database = `projects/${project}/databases/(default)`;
    const place = project.startsWith('demo') ? location.origin : 'https://firestore.googleapis.com';
    const { isActive, endTime } = ended();
    const update = {
      name: `${database}/documents/voice_calls/${channel}`,
      fields: { isActive: { booleanValue: isActive }, endTime: { stringValue: endTime } },
    };
    const write = { update, updateMask: { fieldPaths: ['isActive', 'endTime'] }, currentDocument: { exists: true } };
    const address = `${place}/v1/${database}/documents:commit?key=${encodeURIComponent(key)}`;
    closing.send(address, JSON.stringify({ writes: [write] }));
  },
};
