// The order in which a driver is asked about a carpool trip.
import type { Travel } from '../../../records/trip';
import type { CreateTravelProvider } from './CreateTravelProvider';

export type Question =
  | 'TravelTypeSelector'
  | 'PageNatureTrajet'
  | 'RegularDepartureWidget'
  | 'DeparturePointWidget'
  | 'MeetingPointWidget'
  | 'RegularReturnWidget'
  | 'ArrivalPointWidget'
  | 'ArrivalMeetingPointWidget'
  | 'RouteSelectionWidget'
  | 'DateDepartWidget'
  | 'DepartureTimeWidget'
  | 'ReturnDateWidget'
  | 'ReturnTimeWidget'
  | 'VehicleChoicePage'
  | 'PriceSuggestionWidget'
  | 'EditPriceWidget'
  | 'ReservationModeWidget'
  | 'TakePassengerDetourWidget'
  | 'WomenOnlyWidget'
  | 'LuggageSizeWidget'
  | 'TravelResumeWidget';

interface Given extends Pick<CreateTravelProvider, 'published' | 'wantToEdit'> {
  travel: Partial<Travel>;
}

/**
 * As long as kind or nature are open, the order is that of a regular trip with a return. `genre` is that of the driver's travel
 * preferences.
 */
export function questionsOf({ travel, published, wantToEdit }: Given, genre: string | undefined): Question[] {
  const { typeTrajet: type, natureTrajet: nature } = travel;
  const isOneWay = nature === 'ALLERSIMPLE' && type !== undefined;
  const isOnce = type === 'PONCTUEL' && nature !== undefined;
  const hasEnds = travel.lieuDepart !== undefined && travel.lieuArrivee !== undefined;
  const order: (Question | false)[] = [
    !published && 'TravelTypeSelector',
    !published && 'PageNatureTrajet',
    !isOnce && 'RegularDepartureWidget',
    'DeparturePointWidget',
    'MeetingPointWidget',
    !isOnce && !isOneWay && 'RegularReturnWidget',
    'ArrivalPointWidget',
    'ArrivalMeetingPointWidget',
    hasEnds && 'RouteSelectionWidget',
    isOnce && 'DateDepartWidget',
    'DepartureTimeWidget',
    isOnce && !isOneWay && 'ReturnDateWidget',
    isOnce && !isOneWay && 'ReturnTimeWidget',
    'VehicleChoicePage',
    'PriceSuggestionWidget',
    wantToEdit && 'EditPriceWidget',
    'ReservationModeWidget',
    hasEnds && 'TakePassengerDetourWidget',
    genre === 'F' && 'WomenOnlyWidget',
    'LuggageSizeWidget',
    'TravelResumeWidget',
  ];
  return order.filter(question => question !== false);
}
