// An airport ride: its way on the map, the sheet with the customer, and the button that starts and ends it.
import { observer } from 'mobx-react-lite';
import { ARROW, BackButton } from '../../../ui/map/BackButton';
import { Route } from '../../../ui/map/layers';
import { DriverMarker, PlaceLabel } from '../../../ui/map/marks';
import { PauseItineraire } from '../../../ui/map/PauseItineraire';
import { RideMap } from '../../../ui/map/RideMap';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { RestingSheet } from '../../../ui/pages/RestingSheet';
import { ButtonStartTripReservationAeroport } from './ButtonStartTripReservationAeroport';
import { SHEET, _DetailsCourseNavetteState } from './DetailsCourseNavette.state';
import { ShuttleSheet } from './ShuttleSheet';

type Props = { state: _DetailsCourseNavetteState };

const BUTTON = 0.1;

const Driver = observer(({ state: { currentFix } }: Props) =>
  currentFix ? <DriverMarker at={currentFix} kind="FLEX" /> : null,
);

const Map = observer(({ state }: Props) => {
  const { camera, way, ride } = state;
  const { lieuDepart, lieuArrive } = ride.currentCourseAeroport;
  return (
    <RideMap camera={camera} height={0.66} sheet={SHEET[0] + BUTTON} banner={ARROW}>
      {way && (
        <>
          <Route points={way.points} />
          <PlaceLabel at={way.depart} placeName={lieuDepart?.nom ?? ''} isDepart />
          <PlaceLabel at={way.arrivee} placeName={lieuArrive?.nom ?? ''} isDepart={false} />
        </>
      )}
      <Driver state={state} />
    </RideMap>
  );
});

const Sheet = observer(({ state: { ride } }: Props) => <ShuttleSheet ride={ride.currentCourseAeroport} />);

export default observer(({ page }: ScreenProps<'DetailsCourseNavette'>) => {
  const state = useOwnState(_DetailsCourseNavetteState, page);
  return (
    <main>
      <Map state={state} />
      <BackButton />
      {state.isSheetLow && state.way && <PauseItineraire paused={false} isRed onItineraire={state.openItineraire} />}
      <RestingSheet
        min={SHEET[0]}
        max={SHEET[1]}
        onSize={state.resize}
        footer={<ButtonStartTripReservationAeroport ride={state.ride} />}
      >
        <Sheet state={state} />
      </RestingSheet>
    </main>
  );
});
