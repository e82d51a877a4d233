// The record of support tickets.
import { anyList, record, stamp, text, whole } from './codec';
import type { Of } from './codec';

/** A complaint to the support team, with the conversation that followed. */
export const FeedBack = record('FeedBack', {
  id: whole(),
  description: text(),
  codeImage: text(),
  dateHeure: stamp(),
  status: text(),
  responses: anyList(),
  assignedTo: text(),
  link: text(),
});
export type FeedBack = Of<typeof FeedBack>;
