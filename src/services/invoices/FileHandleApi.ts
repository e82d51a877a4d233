// Keeps documents among the app's files on the phone, and opens them with the phone's viewer.
import { HttpFailure } from '../../data/http';
import { Stamp } from '../../lib/stamp';
import { clock } from '../../phone/clock';
import { files } from '../../phone/files';
import type { Invoice } from './invoice';

export const FileHandleApi = {
  async saveDocument(name: string, document: ArrayBuffer): Promise<File> {
    const file = new File([document], name, { type: 'application/pdf' });
    await files.write(name, file);
    return file;
  },
  openFile: (file: File): void => files.open(file),
};

/** Microseconds since 1970. The phone's clock counts no microseconds: two invoices of one millisecond do. */
let last = 0;
function invoiceName(): string {
  last = Math.max(last + 1, clock.now() * 1000);
  const { ms } = Stamp.local(Math.floor(last / 1000));
  return `Facture_${new Stamp(ms, false, last % 1000).toIso().replace('T', ' ')}.pdf`;
}

export async function saveInvoice(invoice: Invoice): Promise<File> {
  // Fetched only now: the PDF library is larger than any screen. On the road it may not come.
  const { drawInvoice } = await import('./draw').catch(cause => {
    throw new HttpFailure('What draws invoices', undefined, undefined, undefined, cause);
  });
  return FileHandleApi.saveDocument(invoiceName(), drawInvoice(invoice));
}
