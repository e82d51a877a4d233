// The shared components, each in its states, as the development page shows them.
import type { ComponentType } from 'react';
import { BottomSheets } from './BottomSheets';
import { CommandButtons } from './CommandButtons';
import { ConnectionGuards } from './ConnectionGuards';
import { Corners } from './Corners';
import { Fields } from './Fields';
import { HomeExtras } from './HomeExtras';
import { InfoItems } from './InfoItems';
import { MapPreviews } from './MapPreviews';
import { ModernDialogs } from './ModernDialogs';
import { People } from './People';
import { PhoneFields } from './PhoneFields';
import { PlaceSearches } from './PlaceSearches';
import { Ratings } from './Ratings';
import { Rayons } from './Rayons';
import { HeatMaps, RideMaps } from './RideMaps';
import { TravelCards } from './TravelCards';
import { VehicleCards } from './VehicleCards';
import { WeekCalendars } from './WeekCalendars';

export const components: Record<string, ComponentType> = {
  BottomSheet: BottomSheets,
  ColoredCorner: Corners,
  CovoAutoMotoCard: VehicleCards,
  Field: Fields,
  ConnectionGuard: ConnectionGuards,
  GlowingCommandButton: CommandButtons,
  HeatMap: HeatMaps,
  HomeExtras,
  HorizontalWeekCalendar: WeekCalendars,
  InfoItem: InfoItems,
  MapPreview: MapPreviews,
  ModernDialog: ModernDialogs,
  Person: People,
  PhoneField: PhoneFields,
  PlaceSearch: PlaceSearches,
  RayonComponent: Rayons,
  RideMap: RideMaps,
  Stars: Ratings,
  TravelCardItem: TravelCards,
};
