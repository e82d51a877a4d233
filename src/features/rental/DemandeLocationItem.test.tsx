import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { Booking, LocationAuto, LocationReservation } from '../../records/rental';
import { Frame } from '../../ui/pages/Frame';
import { DemandeLocationItem } from './DemandeLocationItem';
import { _DemandeLocationItemState } from './DemandeLocationItem.state';

const phone = simulatePhone();

test('the owner reads on which days the client comes and goes as the platform writes them, in whatever zone', () => {
  const dates = { dateDepart: '2026-03-12T23:00:00.000Z', dateRetour: '2026-03-14T17:00:00.000Z' };
  const bookings = [LocationReservation.fromJson({ id: 1, etat: 'attente', ...dates })];
  const card = <DemandeLocationItem vehicle={LocationAuto.fromJson({ id: 1 })} bookings={bookings} />;
  const page = new Page('VehiculesDemandes', {});
  const shown = renderToStaticMarkup(<Frame value={{ page, overlay: null }}>{card}</Frame>);
  expect(shown).toContain('12/03/2026 - 14/03/2026');
});

test('an owner who names another price, because nobody knew of the first answer, reads which one counts', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(repository, 'getListDemandeLocation').mockResolvedValue([]);
  vi.spyOn(repository, 'answerCarSharingRequestOut').mockRejectedValueOnce(new HttpFailure('POST /x'));
  const bookings = vi.spyOn(repository, 'getBookings').mockRejectedValueOnce(new HttpFailure('GET /x'));
  const taken = Booking.fromJson({ id: 5, etat: 'acceptee', fraisReservation: 35_000 });
  bookings.mockResolvedValue([{ reservations: [taken] }]);
  void nav.restart('VehiculesDemandes');
  const state = new _DemandeLocationItemState(nav.top!);
  state.accept(LocationReservation.fromJson({ id: 5, horsPerimetre: true, etat: 'attente' }));
  for (const price of ['35000', '45000']) {
    state.price.entry.type(price);
    state.confirmPrice();
    await phone.tick(0);
  }
  expect(messages.current?.text).toBe('Demande acceptée : 35000 FCFA/jour.');
});
