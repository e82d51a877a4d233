// A carpool trip on the map: its road with all stops, how long it takes, and on demand everything else.
import {
  Armchair,
  CalendarDays,
  Car,
  CircleDot,
  CirclePlay,
  CircleStop,
  Clock,
  DoorOpen,
  Info,
  Luggage,
  MapPin,
  Route as RouteSign,
  Wallet,
  X,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { buildPriceCovoiturage, fullDay } from '../../../lib/formats';
import { t, translation } from '../../../lib/translation';
import type { Travel } from '../../../records/trip';
import { session } from '../../../services/session';
import { arrivalOf } from '../../../ui/cards/CarpoolCard';
import { IconTile } from '../../../ui/cards/IconTile';
import { BackButton } from '../../../ui/map/BackButton';
import { Route } from '../../../ui/map/layers';
import { Pin } from '../../../ui/map/marks';
import { RideMap } from '../../../ui/map/RideMap';
import { useOwnState } from '../../../ui/pages/Frame';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { between } from '../questions/complete-trip';
import css from './ShowRide.module.css';
import { _ShowRideState } from './ShowRide.state';
import type { Stop } from './ShowRide.state';
import { luggageOf } from './trip-state';

/** The share of the page's height that the bar takes. */
const BAR = 0.14;

const signs: Record<Stop['kind'], [onMap: LucideIcon, onCard: LucideIcon]> = {
  start: [CirclePlay, CircleDot],
  stop: [CircleStop, CircleStop],
  end: [MapPin, MapPin],
};

const Mark = ({ kind, mark }: Stop) => {
  const [Icon] = signs[kind];
  return (
    <div className={css.mark} data-kind={kind}>
      <span>
        <Icon aria-hidden />
      </span>
      <b>{mark}</b>
    </div>
  );
};

const PlaceCard = ({ kind, title, name, point }: Stop) => {
  const [, Icon] = signs[kind];
  return (
    <li data-kind={kind}>
      <b>
        <Icon aria-hidden />
        {title}
      </b>
      <p>{name}</p>
      {point && (
        <small>
          <DoorOpen aria-hidden />
          <span>{point}</span>
        </small>
      )}
    </li>
  );
};

/** "2h 5min" */
const durationOf = (travel: Travel) => {
  const minutes = Math.trunc((between(travel.dateHeureDepart, arrivalOf(travel)) ?? 0) / 60_000);
  return `${Math.trunc(minutes / 60)}${t('h')} ${minutes % 60}${t('min')}`;
};

const Detail = ({ icon, name, value }: { icon: LucideIcon; name: string; value: string }) => (
  <div>
    <IconTile icon={icon} size={36} />
    <dt>{name}</dt>
    <dd>{value}</dd>
  </div>
);

const Details = observer(({ travel }: { travel: Travel }) => {
  const { dateHeureDepart, nombrePlace = 0, moyenTransport } = travel;
  const luggage = luggageOf(travel);
  const arrival = arrivalOf(travel);
  const price = buildPriceCovoiturage(session.user?.id, travel.idConducteur, travel.prixPublie, travel.prix);
  return (
    <section className={css.details} aria-label={t('Informations du trajet')}>
      <h2>{t('Informations du trajet')}</h2>
      <dl>
        <Detail icon={CalendarDays} name={t('Date de départ')} value={fullDay(dateHeureDepart)} />
        <Detail icon={Clock} name={t('Heure de départ')} value={dateHeureDepart.toTime()} />
        {arrival && <Detail icon={Clock} name={t("Heure d'arrivée estimée")} value={arrival.toTime()} />}
        <Detail icon={Armchair} name={t('Capacité')} value={`${nombrePlace} ${t('personne.s')}`} />
        {moyenTransport && <Detail icon={Car} name={t('Transport')} value={moyenTransport} />}
        {luggage && <Detail icon={Luggage} name={t('Bagages autorisés')} value={translation.find(luggage)} />}
        <Detail icon={Wallet} name={t('Prix par siège')} value={price} />
      </dl>
    </section>
  );
});

export default observer(({ page }: ScreenProps<'ShowRide'>) => {
  const { travel } = page.needs;
  const { camera, stops, road } = useOwnState(_ShowRideState, page);
  const { distance } = travel;
  const [isDetailed, showDetails] = useState(false);
  const [places, setPlaces] = useState(0);
  const measure = useCallback((list: HTMLElement | null) => {
    if (list) setPlaces(list.offsetHeight / list.parentElement!.offsetHeight);
  }, []);
  return (
    <main className={css.page}>
      <RideMap camera={camera} turns banner={places} sheet={BAR}>
        {road.length > 0 && <Route points={road} road="chosen" />}
        {stops.map(stop =>
          stop.at ? (
            <Pin key={stop.mark} at={stop.at}>
              <Mark {...stop} />
            </Pin>
          ) : null,
        )}
      </RideMap>
      <BackButton />
      <ol className={css.places} ref={measure}>
        {stops.map(stop => stop.name && <PlaceCard key={stop.mark} {...stop} />)}
      </ol>
      {isDetailed && <Details travel={travel} />}
      <footer className={css.bar}>
        <p>
          <RouteSign aria-hidden />
          <b>{`${distance === undefined ? '---' : Math.trunc(distance)} Km`}</b>
          {t('Distance')}
        </p>
        <p>
          <Clock aria-hidden />
          <b>{durationOf(travel)}</b>
          {t('Durée')}
        </p>
        <button type="button" aria-expanded={isDetailed} onClick={() => showDetails(!isDetailed)}>
          {isDetailed ? <X aria-hidden /> : <Info aria-hidden />}
          {isDetailed ? t('Fermer') : t('Détails')}
        </button>
      </footer>
    </main>
  );
});
