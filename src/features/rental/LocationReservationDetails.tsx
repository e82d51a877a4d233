// A reservation of the owner's vehicle: the vehicle and its place, the client, the dates, the cost and the invoice.
import { ArrowRight, FileText, LifeBuoy, Map as MapIcon, Settings2, ShieldCheck, Snowflake, Users } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { placeAt } from '../../lib/distance';
import { couperTexteAvecTailleMax, seatsText, shortName } from '../../lib/formats';
import type { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import type { Vehicule } from '../../records/rental';
import { Person } from '../../ui/cards/Person';
import { Button } from '../../ui/fields/Button';
import { Foot } from '../../ui/pages/Foot';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Loading } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { BarButton, TopBar } from '../../ui/pages/TopBar';
import { Carousel } from './Carousel';
import css from './LocationReservationDetails.module.css';
import { _LocationReservationDetailsState } from './LocationReservationDetails.state';
import { MapWidget } from './MapWidget';

interface Props {
  state: _LocationReservationDetailsState;
}

const descriptionItem = (icon: LucideIcon, text: string | false | undefined) => {
  const Icon = icon;
  return (
    text && (
      <li>
        <Icon aria-hidden />
        {text}
      </li>
    )
  );
};
const titleOf = ({ marque, model, motorisation, anneeMiseEnCirculation }: Vehicule) =>
  [[marque, model].filter(Boolean).join(' '), motorisation, anneeMiseEnCirculation].filter(Boolean).join(' / ');

const Vehicle = observer(({ state }: Props) => {
  const { vehicule } = state.reservation;
  const { climatisation, compagnieAssurance, nombreSieges, boite } = vehicule;
  const found = state.vehicle.answer?.vehicule;
  return (
    <section className={css.card}>
      <h2>{titleOf(vehicule)}</h2>
      <ul className={css.description}>
        {climatisation !== undefined &&
          descriptionItem(Snowflake, climatisation ? t('Véhicule climatisé') : t('Véhicule non climatisé'))}
        {descriptionItem(ShieldCheck, compagnieAssurance && `${t('Véhicule assuré par')} ${compagnieAssurance}`)}
        {found &&
          descriptionItem(LifeBuoy, found.chauffeur ? t('Fourni avec chauffeur') : t('Non fourni avec chauffeur'))}
        {nombreSieges !== undefined && descriptionItem(Users, seatsText(nombreSieges))}
        {descriptionItem(Settings2, boite === 'AUTO' ? t('Boîte automatique') : t('Boîte manuelle'))}
      </ul>
    </section>
  );
});

const Where = observer(({ state }: Props) => {
  const [isMapShown, showMap] = useState(false);
  const { lieu } = state.reservation.vehicule;
  const at = placeAt(lieu?.latitude, lieu?.longitude);
  if (!at) return null;
  return (
    <>
      <div className={css.where}>
        <b>{t('Emplacement du véhicule')}</b>
        <button type="button" aria-expanded={isMapShown} onClick={() => showMap(!isMapShown)}>
          <MapIcon aria-hidden />
          {isMapShown ? t('Masquer la carte') : t('Afficher la carte')}
        </button>
      </div>
      {isMapShown && <MapWidget at={at} />}
    </>
  );
});

const Client = observer(({ state }: Props) => {
  if (!state.client) return null;
  const { answer } = state.client;
  if (!answer) return <Loading />;
  const { id = state.reservation.idClient, profile, personne } = answer;
  const name = shortName(personne?.firstname, personne?.lastname, { between: ' ' });
  return (
    <section className={css.card}>
      <Person
        person={{ ...personne, id }}
        picture={profile}
        before="ring"
        name={couperTexteAvecTailleMax(name, 20)}
        isRoomy
        hideContact
      />
    </section>
  );
});

/** "jeu. 5 mars", by the day that is written. */
const dayOf = (date: Stamp) =>
  [
    date.format(translation.locale, { weekday: 'short' }),
    date.day,
    date.format(translation.locale, { month: 'long' }),
  ].join(' ');

const Dates = observer(({ state }: Props) => {
  const { dateDepart, dateRetour, fraisReservation } = state.reservation;
  return (
    <section className={css.card}>
      <p className={css.dates}>
        <b>{dayOf(dateDepart)}</b>
        <ArrowRight aria-hidden />
        <b>{dayOf(dateRetour)}</b>
      </p>
      <p className={css.cost}>
        {t('Coût de location')}: <b>{fraisReservation} FCFA</b>
      </p>
    </section>
  );
});

export default observer(({ page }: ScreenProps<'LocationReservationDetails'>) => {
  const state = useOwnState(_LocationReservationDetailsState, page);
  const { invoice } = state;
  const { vehiculePicture } = state.reservation.vehicule;
  return (
    <ConnectionGuard>
      <main>
        <TopBar title={t('Détails du véhicule')}>
          {!invoice.hasFailed && (
            <BarButton
              label={t('Ouvrir la facture')}
              icon={FileText}
              isComing={invoice.isComing}
              onClick={() => void state.openInvoice()}
            />
          )}
        </TopBar>
        <div className={css.content}>
          {vehiculePicture.length > 0 && <Carousel pictures={vehiculePicture} />}
          <Vehicle state={state} />
          <Where state={state} />
          <Client state={state} />
          <Dates state={state} />
        </div>
        {state.canCancel && (
          <Foot>
            <Button wide look="danger" onClick={() => void state.cancel()}>
              {t('Annuler')}
            </Button>
          </Foot>
        )}
      </main>
    </ConnectionGuard>
  );
});
