import { expect, test, vi } from 'vitest';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import type { Question, ReasonQuestion } from '../../flow/dialogs';
import { messages } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { hearPlatform } from '../../lib/platform-time';
import { clock } from '../../phone/clock';
import { simulatePhone } from '../../phone/simulated';
import { OwnerReservation } from '../../records/rental';
import { _LocationReservationDetailsState } from './LocationReservationDetails.state';

const phone = simulatePhone();
vi.spyOn(console, 'warn').mockReturnValue();

test('a cancellation whose reply was lost is found on the day under which the reservation stands', async () => {
  // In Benin it begins after midnight.
  const dates = { dateDepart: '2098-12-31T23:20:00Z', dateRetour: '2099-01-04T23:20:00Z' };
  const reservation = (statut: string) => OwnerReservation.fromJson({ id: 7, statut, vehicule: {}, ...dates });
  vi.spyOn(repository, 'CancelLocation').mockRejectedValue(new HttpFailure('PUT /location/annuler'));
  vi.spyOn(repository, 'getUserLocationProprietaireByDate').mockImplementation(async ({ date }) =>
    date === '2099-01-01' ? [reservation('ANNULE')] : [],
  );
  void nav.restart('HistoriquesLocation');
  void nav.push('LocationReservationDetails', { reservation: reservation('ACTIF'), day: '2099-01-01' });
  const page = nav.top as Page<'LocationReservationDetails'>;
  void new _LocationReservationDetailsState(page).cancel();
  (page.dialogs[0] as Question).answer(true);
  await phone.tick(0);
  (page.dialogs[0] as ReasonQuestion).answer('Panne');
  await phone.tick(0);
  expect(messages.current?.text).toBe('Réservation annulée avec succès.');
});

test('a rental can be cancelled until it begins, also on a phone whose clock is a day ahead', () => {
  const ago = (hours: number) => new Date(clock.now() - hours * 3_600_000).toISOString();
  hearPlatform(ago(24), clock.now());
  const reservation = OwnerReservation.fromJson({ vehicule: {}, dateDepart: ago(1), dateRetour: ago(0) });
  const page = new Page('LocationReservationDetails', { reservation, day: '' });
  expect(new _LocationReservationDetailsState(page).canCancel).toBe(true);
  page.end(undefined);
  hearPlatform(ago(0), clock.now());
});
