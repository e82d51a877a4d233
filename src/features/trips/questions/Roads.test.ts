import { expect, test, vi } from 'vitest';
import { nav } from '../../../flow/navigator';
import { simulatePhone } from '../../../phone/simulated';
import { _PlaceQuestionState } from './PlaceQuestion.state';
import { _PointQuestionState } from './PointQuestion.state';
import { Wizard } from './Wizard';

const phone = simulatePhone();
const maps = vi.hoisted(() => ({ getDirections: vi.fn() }));
vi.mock('../../../data/maps', () => maps);

test('roads that a gap in the network has kept come while the driver looks for the exact place', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  void nav.restart('PublishTravel');
  const wizard = new Wizard(nav.top!);
  const { trip } = wizard;
  const place = { nom: 'Ganhi', latitude: 6.36, longitude: 2.43 };
  trip.chooseDepart({ nom: 'Cotonou', latitude: 6.37, longitude: 2.39 });
  trip.chooseArrival(place);
  wizard.goBackTo('ArrivalPointWidget');
  maps.getDirections.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue([{ polyCoor: [place] }]);
  new _PlaceQuestionState(wizard, 'arrival').confirm();
  await phone.tick(0);
  expect([wizard.question, trip.roads.options]).toEqual(['ArrivalMeetingPointWidget', []]);
  trip.dropOff.name(place);
  new _PointQuestionState(wizard, 'arrival').confirm();
  await phone.tick(0);
  expect([wizard.question, trip.roads.points]).toEqual(['RouteSelectionWidget', [place]]);
});
