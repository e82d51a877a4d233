// Says what is wrong with a form, and leads the driver to the field.
import type { Entry } from './entry';
import { showMessage } from './messages';
import type { Tone } from './messages';

export function refuse(entry: Entry, fault: string, tone: Tone = 'error'): void {
  // The field is only marked: the message bar has the words.
  entry.refuse('');
  void showMessage(fault, tone);
}
