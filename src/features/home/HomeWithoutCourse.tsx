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

/** Rides that begin in the street, once it is known in what. */
const PickupCard = observer(({ state: { statistics, vehicleClass, open } }: Props) => {
  if (!userProvider.isOnline || !statistics?.statusVokalo) return null;
  return (
    <button type="button" className={css.pickup} disabled={!vehicleClass} onClick={() => open('pickup')}>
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
      {state.showsMapButtons && <MapButtons state={state} />}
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
      {state.showsFeedback && <FeedbackButton />}
      <HomeSheets state={state} />
    </>
  );
});
