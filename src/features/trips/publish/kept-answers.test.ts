import { expect, test, vi } from 'vitest';
import { createTravelProvider } from '../../../holders/CreateTravelProvider';
import { Stamp } from '../../../lib/stamp';
import { simulatePhone } from '../../../phone/simulated';
import { TripDraft } from '../questions/TripDraft';
import { forgetAnswers, keepAnswers, restoreAnswers } from './kept-answers';

const phone = simulatePhone();
const given = {
  typeTrajet: 'REGULIER',
  natureTrajet: 'ALLERRETOUR',
  lieuDepart: { nom: 'Cotonou', latitude: 6.37, longitude: 2.39 },
  lieuDeRencontreDepart: { nom: 'Devant la gare', latitude: 0, longitude: 0 },
  nombrePlace: 3,
  modeReservation: 'MANUEL',
  detour: false,
  tailleBagage: 'Moyen',
  flexibilite: 10,
  comment: 'Un sac par personne',
};

test('the answers of a day come back whole, and no others', async () => {
  const today = Stamp.local().startOfDay();
  const choose = () => {
    createTravelProvider.addStartDays(today.addDays(9));
    createTravelProvider.addReturnDays(today.addDays(10));
    createTravelProvider.setStartHour({ hour: 7, minute: 35 });
    createTravelProvider.updateRepeatStart(true);
  };
  const chosen = () => {
    const { trajetType, startDays, returnDays, startHour, returnHour, repeatStart } = createTravelProvider;
    return {
      trajetType,
      days: [startDays, returnDays].map(([day]) => day?.toIso()),
      startHour,
      returnHour,
      repeatStart,
    };
  };
  const reopen = async () => {
    await phone.tick(10);
    createTravelProvider.reset();
    const trip = new TripDraft();
    await restoreAnswers(trip);
    return trip;
  };
  const trip = new TripDraft();
  trip.take(given);
  createTravelProvider.setTrajetType('REGULIER');
  choose();
  const before = chosen();
  keepAnswers(trip);
  const back = await reopen();
  expect(back.travel).toMatchObject(given);
  expect(back.travel.womenOnly).toBeUndefined();
  expect([back.departPlace?.nom, back.arrivalPlace, back.meeting.text.text]).toEqual([
    'Cotonou',
    undefined,
    'Devant la gare',
  ]);
  expect(chosen()).toEqual(before);

  const now = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(now + 86_400_000);
  expect((await reopen()).travel.typeTrajet).toBeUndefined();
  vi.mocked(Date.now).mockReturnValue(now);
  forgetAnswers(await reopen());
  expect((await reopen()).travel.typeTrajet).toBeUndefined();
});
