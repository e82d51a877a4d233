// The replies of the map services: routes, travel times, places, addresses and translations.
import { anyList, key, list, nested, real, record, required, text, texts, whole } from './codec';
import type { Of, RecordType } from './codec';

// Routes are taken whole or not at all: every field is required.
const one = <T>(of: RecordType<T>) => required(nested(of));
const all = <T>(of: RecordType<T>) => required(list(of));

const degrees = { lat: required(real()), lng: required(real()) };
export const Northeast = record('Northeast', degrees);
export const Southwest = record('Southwest', degrees);
export const StartLocation = record('StartLocation', degrees);
export const EndLocation = record('EndLocation', degrees);
export const Bounds = record('Bounds', { northeast: one(Northeast), southwest: one(Southwest) });

/** In metres. */
export const Distance = record('Distance', { text: required(text()), value: required(whole()) }, { strict: true });
/** In seconds. */
export const Duration = record('Duration', { text: required(text()), value: required(whole()) }, { strict: true });

/** A line, encoded as text. */
export const Polyline = record('Polyline', { points: required(text()) });
export const OverviewPolyline = record('OverviewPolyline', { points: required(text()) });

export const Steps = record('Steps', {
  distance: one(Distance),
  duration: one(Duration),
  endLocation: key('end_location', one(EndLocation)),
  htmlInstructions: key('html_instructions', required(text())),
  polyline: one(Polyline),
  startLocation: key('start_location', one(StartLocation)),
  travelMode: key('travel_mode', text()),
});

export const Legs = record('Legs', {
  distance: one(Distance),
  duration: one(Duration),
  endAddress: key('end_address', required(text())),
  endLocation: key('end_location', one(EndLocation)),
  startAddress: key('start_address', required(text())),
  startLocation: key('start_location', one(StartLocation)),
  steps: all(Steps),
  trafficSpeedEntry: key('traffic_speed_entry', required(anyList())),
  viaWaypoint: key('via_waypoint', required(anyList())),
});

export const Routes = record('Routes', {
  bounds: one(Bounds),
  copyrights: required(text()),
  legs: all(Legs),
  overviewPolyline: key('overview_polyline', one(OverviewPolyline)),
  summary: required(text()),
  warnings: required(anyList()),
  waypointOrder: key('waypoint_order', required(anyList())),
});
export type Routes = Of<typeof Routes>;

export const DirectionModel = record('DirectionModel', { routes: all(Routes), status: required(text()) });
export type DirectionModel = Of<typeof DirectionModel>;

/** A distance in metres or a duration in seconds. */
export const MatrixDistance = record('MatrixDistance', { text: text(), value: whole() }, { strict: true });
export const Elements = record(
  'Elements',
  { distance: nested(MatrixDistance), duration: nested(MatrixDistance), status: text() },
  { leaveOut: ['distance', 'duration'] },
);
export const Rows = record('Rows', { elements: list(Elements) }, { leaveOut: ['elements'] });
/** Travel times from each origin (a row) to each destination (an element). */
export const DirectionResponse = record(
  'DirectionResponse',
  { destination_addresses: texts(), origin_addresses: texts(), rows: list(Rows), status: text() },
  { leaveOut: ['rows'] },
);
export type DirectionResponse = Of<typeof DirectionResponse>;

export const StructuredFormatting = record('StructuredFormatting', { main_text: text(), secondary_text: text() });
/** A place suggested while the driver types. */
export const AutocompletePrediction = record('AutocompletePrediction', {
  description: text(),
  structured_formatting: nested(StructuredFormatting),
  place_id: text(),
});
export type AutocompletePrediction = Of<typeof AutocompletePrediction>;
export const PlaceAutocompleteResponse = record('PlaceAutocompleteResponse', {
  predictions: list(AutocompletePrediction),
});
export type PlaceAutocompleteResponse = Of<typeof PlaceAutocompleteResponse>;

const PlaceGeometry = record('PlaceGeometry', { location: one(record('PlaceLocation', degrees)) });
const PlaceResult = record('PlaceResult', {
  formatted_address: required(text()),
  geometry: one(PlaceGeometry),
});
/** The address and position of a chosen place. */
export const PlaceDetails = record('PlaceDetails', { result: one(PlaceResult) });

const AddressProperties = record('AddressProperties', { name: text(), city: text(), country: text() });
const AddressFeature = record('AddressFeature', { properties: nested(AddressProperties) });
/** What lies at a point of the map, nearest first. */
export const Addresses = record('Addresses', { features: list(AddressFeature, []) });

export const Translation = record('Translation', { translatedText: required(text()) });
