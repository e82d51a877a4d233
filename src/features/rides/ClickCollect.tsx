// The street pickup in progress: made to be read at a glance on the move, and used with a thumb.
import { Siren, Timer } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { profileProvider } from '../../holders/ProfileProvider';
import { t } from '../../lib/translation';
import { getMoyensLaunch } from '../../lib/vehicles';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Route } from '../../ui/map/layers';
import { DriverMarker, PlaceLabel } from '../../ui/map/marks';
import { PauseItineraire } from '../../ui/map/PauseItineraire';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionStrip } from '../../ui/pages/NoConnection';
import { RestingSheet } from '../../ui/pages/RestingSheet';
import { VehiclePicture } from '../../ui/cards/VehiclePicture';
import css from './ClickCollect.module.css';
import { _ClickCollectState } from './ClickCollect.state';
import { CountdownTimerWithoutBanner } from './CountdownTimerWithoutBanner';
import bar from './CourseAction.module.css';
import { PauseCounter } from './PauseCounter';

type Props = { state: _ClickCollectState };

/** The share of the page's height that the sheet takes at least; also known to the styles. */
const SHEET = 0.46;
const BUTTONS = 0.09;
const BANNER = 0.09;

const Driver = observer(({ state: { currentFix } }: Props) =>
  currentFix ? <DriverMarker at={currentFix} kind={profileProvider.vehicleClass} /> : null,
);

const Map = observer(({ state }: Props) => {
  const { camera, traceLine, depart, arrivee } = state;
  return (
    <RideMap camera={camera} height={1 - SHEET + 0.03} sheet={SHEET + BUTTONS} banner={BANNER}>
      <Route points={traceLine} />
      <PlaceLabel at={depart} placeName={state.lieuDepart} isDepart />
      <PlaceLabel at={arrivee} placeName={state.lieuArrive} isDepart={false} />
      <Driver state={state} />
    </RideMap>
  );
});

const Warning = () => (
  <p className={css.warning}>
    <span>
      <Siren aria-hidden />
    </span>
    {t('Ne pas éteindre le téléphone, ni la connexion internet pendant la course !')}
  </p>
);

/** Alone, since it changes every second. */
const Elapsed = observer(({ state }: Props) => state.elapsed);

const Time = observer(({ state }: Props) => {
  const { follower, ride, statut } = state;
  if (statut !== 'PAUSE')
    return (
      <div className={css.time}>
        <PauseCounter ride={ride} />
        <b role="timer">
          <Timer aria-hidden />
          <Elapsed state={state} />
        </b>
      </div>
    );
  const pause = ride.pauses.at(-1);
  return (
    <div className={css.time} data-paused>
      {pause && (
        <b role="timer">
          <CountdownTimerWithoutBanner startTime={pause.start} follower={follower} />
        </b>
      )}
    </div>
  );
});

const Actions = observer(({ state }: Props) => {
  switch (state.statut) {
    case 'ENCOURS':
      return (
        <>
          <Button className={bar.button} onClick={state.sendCurrentPosition}>
            {t('Terminer')}
          </Button>
          <Button className={bar.button} look="danger" onClick={state.pauseInit}>
            {t('Activer pause')}
          </Button>
        </>
      );
    case 'PAUSE':
      return (
        <Button className={bar.button} look="danger" onClick={state.pauseEnd}>
          {t('Terminer Pause-stop')}
        </Button>
      );
    case 'ANNULEE':
      return (
        <>
          <p>{t('Course annulée')}</p>
          <Button className={bar.button} onClick={state.leave}>
            {t("Retour à l'accueil")}
          </Button>
        </>
      );
    default:
      return null;
  }
});

export default observer(({ page }: ScreenProps<'ClickCollect'>) => {
  const state = useOwnState(_ClickCollectState, page);
  const { moyenTransport } = page.needs.course;
  return (
    <main className={css.page}>
      <Map state={state} />
      <ConnectionStrip isGone={state.follower.isLineGone} />
      <Warning />
      <PauseItineraire
        paused={state.statut === 'PAUSE'}
        bottom={`calc(${SHEET * 100}% + 10px)`}
        onItineraire={state.openItineraire}
      />
      <RestingSheet min={SHEET} max={0.6} snap className={css.panel}>
        <section className={css.now}>
          <header>
            <VehiclePicture kind={moyenTransport} />
            {getMoyensLaunch(moyenTransport)}
          </header>
          <Time state={state} />
        </section>
      </RestingSheet>
      <div className={bar.bar} role="group" aria-label={t('Course')} aria-busy={state.isResting}>
        <Actions state={state} />
      </div>
    </main>
  );
});
