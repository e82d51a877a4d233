// The live map of a school trip: each child can be tapped where it is, and the driver shows who is on board.
import { ArrowRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { profileProvider } from '../../../holders/ProfileProvider';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { EnfantEtapes } from '../../../records/school';
import { Button } from '../../../ui/fields/Button';
import { InfoWindow } from '../../../ui/map/InfoWindow';
import { DriverMarker, Pin } from '../../../ui/map/marks';
import { ARROW } from '../../../ui/map/BackButton';
import { RideMap } from '../../../ui/map/RideMap';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { Empty } from '../../../ui/pages/Outcome';
import { ChildPhoto } from './ChildPhoto';
import type { DriverTrajetcontroller } from './DriverTrajetcontroller';
import css from './MapForAllKids.module.css';
import { _MapForAllKidsState } from './MapForAllKids.state';
import { StepButton } from './StepButton';

type Props = { state: _MapForAllKidsState };

const nameOf = ({ firstname, lastname }: EnfantEtapes) => shortName(firstname, lastname, { between: ' ', longest: 7 });

const Children = observer(({ state: { groups, open } }: Props) =>
  groups.map(({ at, children }) => (
    <Pin key={children[0]!.id} at={at}>
      <div className={css.group}>
        {children.map(child => (
          <button key={child.id} type="button" onClick={() => open(child.id ?? 0)}>
            <ChildPhoto address={child.photo} />
            <span className={css.unseen}>{nameOf(child)}</span>
          </button>
        ))}
      </div>
    </Pin>
  )),
);

const Driver = observer(({ state: { fix, open } }: Props) =>
  !fix ? null : (
    <>
      <DriverMarker at={fix} kind={profileProvider.vehicleClass} />
      <Pin at={fix}>
        <button type="button" className={css.driver} aria-label={t('Enfants à bord')} onClick={() => open('aboard')} />
      </Pin>
    </>
  ),
);

const _kidInfoWindow = ({ state, child }: Props & { child: EnfantEtapes }) => (
  <>
    <div className={css.child}>
      <ChildPhoto address={child.photo} />
      <div>
        <b>{nameOf(child)}</b>
        <p className={css.way}>
          <span>{child.depart?.nom}</span>
          <ArrowRight aria-hidden />
          <span>{child.arrivee?.nom}</span>
        </p>
      </div>
    </div>
    <div className={css.buttons}>
      <Button look="danger" onClick={state.close}>
        {t('Fermer')}
      </Button>
      <StepButton trip={state.trip} child={child.id} onStep={state.takeStep} />
    </div>
  </>
);

const _userInfoWindow = ({ state: { aboard, openChild } }: Props) =>
  aboard.length === 0 ? (
    <Empty text={t('Aucun enfant.s dans le véhicule')} />
  ) : (
    <div className={css.aboard}>
      {aboard.map(child => (
        <button key={child.id} type="button" onClick={() => openChild(child.id)}>
          <ChildPhoto address={child.photo} />
          {nameOf(child)}
        </button>
      ))}
    </div>
  );

const Window = observer(({ state }: Props) => {
  const { chosen, fix, window } = state;
  if (chosen) {
    return (
      <InfoWindow at={chosen.at} above={64}>
        {_kidInfoWindow({ state, child: chosen.child })}
      </InfoWindow>
    );
  }
  if (window !== 'aboard' || !fix) return null;
  return (
    <InfoWindow at={fix} above={35}>
      {_userInfoWindow({ state })}
    </InfoWindow>
  );
});

export const MapForAllKids = observer(({ trip, sheet }: { trip: DriverTrajetcontroller; sheet: number }) => {
  const state = useOwnState(_MapForAllKidsState, usePage(), trip);
  return (
    <RideMap camera={state.camera} height={0.65} sheet={sheet} banner={ARROW} onTap={state.close}>
      <Driver state={state} />
      <Children state={state} />
      <Window state={state} />
    </RideMap>
  );
});
