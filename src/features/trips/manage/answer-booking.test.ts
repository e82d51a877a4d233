import { expect, it, vi } from 'vitest';
import { HttpFailure } from '../../../data/http';
import { repository } from '../../../data/repository';
import { researchProvider } from '../../../holders/ResearchProvider';
import { Travel } from '../../../records/trip';
import { answerBooking } from './answer-booking';

const lost = new HttpFailure('POST /reservation/accepte');
const answered = new HttpFailure('POST /reservation/accepte', 409);
const late = new HttpFailure('POST /x', undefined, undefined, undefined, new DOMException('', 'TimeoutError'));
const tripWith = (id: number, statut: string) => Travel.fromJson({ id: 7, passagers: [{ id, idClient: 2, statut }] });

// What a yes meets, what the platform knows then, and what the driver sees and hears of it. An answer is remembered: each
// case has a booking of its own.
it.each([
  { id: 1, fault: lost, known: 'ACCEPTE', statut: 'ACCEPTE', fails: false },
  { id: 2, fault: answered, known: 'ACTIF', statut: 'ACCEPTE', fails: false },
  { id: 3, fault: answered, known: 'REFUSE', statut: 'REFUSE', fails: true },
  { id: 4, fault: lost, known: 'PASSIF', statut: 'PASSIF', fails: true },
  { id: 5, fault: late, known: 'ACCEPTE', statut: 'PASSIF', fails: true },
])('$fault, known: $known', async ({ id, fault, known, statut, fails }) => {
  vi.spyOn(repository, 'acceptReservation').mockRejectedValue(fault);
  vi.spyOn(repository, 'getTrajetById').mockResolvedValue(tripWith(id, known));
  const trip = tripWith(id, 'PASSIF');
  researchProvider.setSelectedTravel(trip);
  const outcome = await answerBooking(7, trip.passagers[0]!, true).then(
    () => false,
    () => true,
  );
  expect([trip.passagers[0]!.statut, outcome]).toEqual([statut, fails]);
});

it('asks the platform before it answers somebody anew who may have paid since', async () => {
  const accept = vi.spyOn(repository, 'acceptReservation').mockReset().mockRejectedValueOnce(late);
  vi.spyOn(repository, 'getTrajetById').mockResolvedValue(tripWith(6, 'ACTIF'));
  const trip = tripWith(6, 'PASSIF');
  researchProvider.setSelectedTravel(trip);
  await expect(answerBooking(7, trip.passagers[0]!, true)).rejects.toBe(late);
  await answerBooking(7, trip.passagers[0]!, true);
  expect([trip.passagers[0]!.statut, accept.mock.calls.length]).toEqual(['ACCEPTE', 1]);
});
