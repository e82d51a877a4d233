// Makes an invoice, and opens it with the phone's viewer for the driver who has asked for it.
import { FileHandleApi } from '../services/invoices/FileHandleApi';
import { act } from '../flow/act';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';

export async function showInvoice(
  page: Page,
  make: () => Promise<File>,
  failed: (error: unknown) => unknown,
): Promise<void> {
  const made = await act(page, 'invoice', make, { givesUp: true, failed });
  // The viewer would lie over whatever has come meanwhile, a ride offer too.
  if (made && nav.isOnTop(page)) FileHandleApi.openFile(made.answer);
}
