// The order in which a driver is asked about a carpool trip.
import type { TrajetNature, TrajetType } from '../../../holders/CreateTravelProvider';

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

interface Given {
  type: TrajetType;
  nature: TrajetNature;
  /** Both ends have been chosen. */
  hasEnds: boolean;
  /** The driver changes the suggested price. */
  wantToEdit: boolean;
  /** That of the driver's travel preferences. */
  genre: string | undefined;
}

/** As long as kind or nature are open, the order is that of a regular trip with a return. */
export function questionsOf({ type, nature, hasEnds, wantToEdit, genre }: Given): Question[] {
  const isOneWay = nature === 'ALLERSIMPLE' && type !== '';
  const isOnce = type === 'PONCTUEL' && nature !== '';
  const order: (Question | false)[] = [
    'TravelTypeSelector',
    'PageNatureTrajet',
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
