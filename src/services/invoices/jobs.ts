// What is done with invoices: those of rides are built and sent when a ride has ended, those of rentals made for the owner.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import type { FactureLocation } from '../../records/rental';
import type { DemandeCourse } from '../../records/ride';
import { needed } from './invoice';
import { PdfInvoiceApiLocation } from './rental';
import { PdfInvoiceApiClick, PdfInvoiceApiCourse } from './ride';
import { session } from '../session';

/**
 * The ride has ended all the same: nobody waits for its invoice, and nobody is told that it failed. False when another try
 * may have better luck; otherwise the platform has it, or there can be none.
 */
async function quietly(draw: () => Promise<FormData>, send: (form: FormData) => Promise<void>): Promise<boolean> {
  const { signal } = session;
  try {
    const form = await draw();
    // It would go out in the name of whoever has signed in meanwhile.
    if (signal.aborted) return false;
    await send(form);
    return true;
  } catch (error) {
    console.warn(`An invoice was not sent. ${String(error)}`);
    return !(error instanceof HttpFailure && (error.isLost || error.asksForSignIn));
  }
}

export const sendRideInvoice = (ride: DemandeCourse): Promise<boolean> =>
  quietly(async () => {
    const invoice = await PdfInvoiceApiCourse.generate(needed(ride.passager, 'a passenger'), ride);
    const form = new FormData();
    form.append('idR', String(ride.id));
    form.append('isTrajet', 'false');
    form.append('other', 'VTC');
    form.append('file', new File([invoice], invoice.name, { type: 'application/octet-stream' }));
    return form;
  }, repository.sendFacture);

/** For a street pickup, each time its details are opened. */
export const sendPickupInvoice = (ride: DemandeCourse): Promise<boolean> =>
  quietly(async () => {
    const form = new FormData();
    form.append('idCourse', String(ride.id));
    form.append('file', await PdfInvoiceApiClick.generate(ride));
    return form;
  }, repository.sendPickupFacture);

/** For the owner of the rented vehicle; fails when there can be none. */
export const makeRentalInvoice = async (rental: FactureLocation): Promise<File> =>
  PdfInvoiceApiLocation.generate(rental, needed(session.user, 'an owner'), needed(rental.idVehicule, 'a vehicle'));
