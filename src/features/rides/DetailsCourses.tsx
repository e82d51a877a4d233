// The ride in progress: the map, the sheet with the money and the times, and the bar with what to do next.
import { observer } from 'mobx-react-lite';
import { profileProvider } from '../../holders/ProfileProvider';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ARROW, BackButton } from '../../ui/map/BackButton';
import { Route } from '../../ui/map/layers';
import { DriverMarker, PlaceLabel } from '../../ui/map/marks';
import { PauseItineraire } from '../../ui/map/PauseItineraire';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionStrip } from '../../ui/pages/NoConnection';
import { RestingSheet } from '../../ui/pages/RestingSheet';
import { CourseAction } from './CourseAction';
import { SHEET, _DetailsCoursesState } from './DetailsCourses.state';
import { RideSheet } from './RideSheet';

type Props = { state: _DetailsCoursesState };

const BUTTONS = 0.1;

const Driver = observer(({ state: { currentFix } }: Props) =>
  currentFix ? <DriverMarker at={currentFix} kind={profileProvider.vehicleClass} /> : null,
);

const Map = observer(({ state }: Props) => {
  const { camera, depart, arrivee, points } = state.way;
  const { lieuDepart, lieuArrive } = state.travelRequest;
  return (
    <RideMap camera={camera} height={0.66} sheet={SHEET + BUTTONS} banner={state.page.needs.back ? ARROW : 0}>
      <Route points={points} />
      <PlaceLabel at={depart} placeName={lieuDepart} isDepart />
      <PlaceLabel at={arrivee} placeName={lieuArrive} isDepart={false} />
      <Driver state={state} />
    </RideMap>
  );
});

export default observer(({ page }: ScreenProps<'DetailsCourses'>) => {
  const state = useOwnState(_DetailsCoursesState, page);
  const { travelRequest, sheetAtMinimum, isOver } = state;
  return (
    <main>
      <Map state={state} />
      <ConnectionStrip isGone={state.follower.isLineGone} />
      {(page.needs.back || isOver) && <BackButton onClick={state.leave} />}
      {sheetAtMinimum && (
        <PauseItineraire
          paused={travelRequest.statut === 'PAUSE'}
          bottom={`${SHEET * 100 + 1}%`}
          onItineraire={state.openItineraire}
        />
      )}
      <RestingSheet min={SHEET} max={0.9} onSize={state.resize}>
        <RideSheet state={state} />
      </RestingSheet>
      <CourseAction state={state.action} />
    </main>
  );
});
