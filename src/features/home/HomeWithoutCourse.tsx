// The idle home screen: where rides are asked for, whether they may come, what the day has brought, and what comes next.
import { ArrowRight, LocateOff, Pointer } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { loadLater } from '../../ui/pages/load-later';
import { useOwnState } from '../../ui/pages/Frame';
import { RestingSheet } from '../../ui/pages/RestingSheet';
import { ActivationCards } from './ActivationCards';
import { DayCards } from './DayCards';
import { FeedbackButton } from './FeedbackButton';
import { HomeMap, MapButtons } from './HomeMap';
import css from './HomeWithoutCourse.module.css';
import { PANEL, _HomeWithoutCourseState } from './HomeWithoutCourse.state';
import { OnlineSwitch } from './OnlineSwitch';
import { QuickActions } from './QuickActions';

type Props = { state: _HomeWithoutCourseState };

/** Rides that begin in the street; until it is known whether they may, and in what, the card keeps its place. */
const PickupCard = observer(({ state: { statistics, vehicleClass, open } }: Props) => {
  if (!userProvider.isOnline || statistics?.statusVokalo === false) return null;
  const isReady = statistics !== undefined && vehicleClass !== undefined;
  return (
    <button
      type="button"
      className={css.pickup}
      data-known={isReady}
      disabled={!isReady}
      onClick={() => open('pickup')}
    >
      <Pointer aria-hidden />
      <span>
        <b>Vokalo - Pickup</b>
        {t('Appuyez pour commencer une course')}
      </span>
      <ArrowRight aria-hidden />
    </button>
  );
});

const Panel = observer(({ state }: Props) => (
  <RestingSheet min={PANEL[0]} max={PANEL[1]} onSize={state.resize}>
    <OnlineSwitch
      isOnline={userProvider.isOnline}
      isSwitching={state.isSwitching}
      isHeld={state.isHeld}
      onChange={() => void state.changeOnlineStatus()}
    />
    <PickupCard state={state} />
    <div className={css.day}>
      <DayCards statistics={state.statistics} />
      <QuickActions state={state} />
    </div>
  </RestingSheet>
));

/** They stand on the panel, and go along when it is drawn up a little. */
const Buttons = observer(({ state: { panel, showsFeedback, showsMapButtons }, state }: Props) => (
  <div className={css.buttons} style={{ bottom: userProvider.done ? `${panel * 100}%` : 0 }}>
    {showsMapButtons && <MapButtons state={state} />}
    {showsFeedback && <FeedbackButton />}
  </div>
));

const AllerCoursePlanifer = loadLater(
  async () => (await import('../../ui/cards/AllerCoursePlanifer')).AllerCoursePlanifer,
);
const HomeSheets = loadLater(async () => (await import('./HomeSheets')).HomeSheets);

export default observer(({ page }: ScreenProps<'HomeWithoutCourse'>) => {
  const state = useOwnState(_HomeWithoutCourseState, page);
  useEffect(() => state.start(), [state]);
  const { done } = userProvider;
  return (
    <>
      <HomeMap state={state} />
      {done && <Panel state={state} />}
      <Buttons state={state} />
      <div className={css.above}>
        {state.isLost && (
          <p className={css.lost} role="status">
            <LocateOff aria-hidden />
            <span>
              <b>{t('Position introuvable')}</b>
              {t('Allez dans Réglages > Localisation et activez le service de localisation')}
            </span>
          </p>
        )}
        {done && <AllerCoursePlanifer />}
        <ActivationCards openSupport={() => state.open('support')} />
      </div>
      <HomeSheets state={state} />
    </>
  );
});
