// The full-screen ride offer: made to be read at arm's length in the sun, and answered with a thumb.
import { CircleX, TriangleAlert } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { messages } from '../../flow/messages';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Route } from '../../ui/map/layers';
import { PlaceLabel } from '../../ui/map/marks';
import { RideMap } from '../../ui/map/RideMap';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionStrip } from '../../ui/pages/NoConnection';
import { RestingSheet } from '../../ui/pages/RestingSheet';
import { Countdown } from './Countdown';
import { OfferSheet } from './OfferSheet';
import css from './ShowCourseAppLaunch.module.css';
import { _ShowCourseAppLaunchState } from './ShowCourseAppLaunch.state';

const SHEET = 0.52;
const BANNER = 0.085;
const STRIP = 0.055;
const BADGE = 0.09;

/** The signs in the text have colours that would not be seen on the red: these stand in for them. */
const signs = [TriangleAlert, CircleX];

const Warning = observer(() => {
  const lines = t('⚠️ Course acceptée = engagement ferme\n❌ Annulation sans justification = suspension').split('\n');
  return (
    <header className={css.warning}>
      <strong>ATTENTION</strong>
      {lines.map((line, index) => {
        const Sign = signs[index]!;
        const [sign, ...words] = line.split(' ');
        return (
          <p key={line}>
            <Sign aria-hidden />
            <i>{sign} </i>
            {words.join(' ')}
          </p>
        );
      })}
    </header>
  );
});

const Answers = observer(({ state }: { state: _ShowCourseAppLaunchState }) => {
  switch (state.choice) {
    case 'answer':
      return (
        <>
          <Button look="danger" disabled={state.isSending} onClick={state.decline}>
            {t('Décliner')}
          </Button>
          <Button disabled={state.isSending} onClick={state.accept}>
            {t('Accepter')}
          </Button>
        </>
      );
    case 'leave':
      return (
        <Button look="danger" onClick={state.leave}>
          {t("Retour à l'accueil")}
        </Button>
      );
    case 'wait':
      return <p>{t('Réseau perdu : nous vérifions si la course est à vous.')}</p>;
    case 'none':
      return null;
  }
});

const Way = observer(({ state, page }: { state: _ShowCourseAppLaunchState } & ScreenProps<'ShowCourseAppLaunch'>) => {
  const { camera, ends, way } = state.map;
  const banner = BANNER + (state.isLineGone ? STRIP : 0);
  const [depart, arrivee] = ends;
  return (
    <div className={css.map}>
      <RideMap camera={camera} height={0.6} sheet={SHEET + BADGE} banner={banner} turns>
        <Route points={way} />
        <PlaceLabel at={arrivee} placeName={page.needs.nameArrivee} isDepart={false} centred />
        <PlaceLabel at={depart} placeName={page.needs.nameDepart} isDepart centred />
      </RideMap>
    </div>
  );
});

export default observer(({ page }: ScreenProps<'ShowCourseAppLaunch'>) => {
  const state = useOwnState(_ShowCourseAppLaunchState, page);
  return (
    <main>
      <Way state={state} page={page} />
      <Warning />
      <div className={css.strip}>
        <ConnectionStrip isGone={state.isLineGone} />
      </div>
      <RestingSheet
        min={SHEET}
        max={0.8}
        badge={<Countdown state={state} />}
        footer={
          // A message must not lie on the buttons.
          <div className={css.answers} data-raised={messages.current !== undefined}>
            <Answers state={state} />
          </div>
        }
      >
        <OfferSheet ride={state.ride} offer={page.needs} />
      </RestingSheet>
    </main>
  );
});
