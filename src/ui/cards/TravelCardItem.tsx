// The card of a trip wherever trips are listed or summed up: what it is, from where and when to where.
import { ArrowRight, CarTaxiFront } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { getDayPeriod } from '../../lib/day-period';
import { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import { PeriodBackground } from '../pages/PeriodBackground';
import css from './TravelCardItem.module.css';

interface Stop {
  place: string | undefined;
  date: Stamp | undefined;
  /** The departure that a day mark beside the time counts from. */
  since?: Stamp | undefined;
  /** The ends of a longer trip stand back behind the driver's part of it. */
  look: 'departure' | 'arrival' | 'outer';
}

interface Shared {
  label: string;
  onOpen?: (() => void) | undefined;
  /** Under the route: a price, buttons, a note. */
  children?: ReactNode;
}

/** The "+1" beside an arrival on a later day than the departure. */
function DaysDiff({ from, to }: { from: Stamp; to: Stamp }) {
  const days = to.day - from.day;
  return days >= 1 && <small>+{days}</small>;
}

const Card = observer(({ label, stops, onOpen, children }: Shared & { stops: Stop[] }) => (
  <article className={css.card}>
    <PeriodBackground period={getDayPeriod(stops[0]!.date ?? Stamp.local())} />
    <header>
      <span className={css.label}>
        <CarTaxiFront aria-hidden />
        {label}
      </span>
      {onOpen && (
        <button type="button" className={css.open} aria-label={t('Ouvrir')} onClick={onOpen}>
          <ArrowRight aria-hidden />
        </button>
      )}
    </header>
    <ol className={css.stops} data-timed={stops.some(({ date }) => date)}>
      {stops.map(({ place, date, since, look }, index) => (
        <li key={index} data-look={look}>
          <time>
            {date?.format(translation.locale, { timeStyle: 'short' })}
            {date && since && <DaysDiff from={since} to={date} />}
          </time>
          <span>{place}</span>
        </li>
      ))}
    </ol>
    {children && <div className={css.more}>{children}</div>}
  </article>
));

interface Trip extends Shared {
  departPlace: string | undefined;
  arriveePlace: string | undefined;
  departDate?: Stamp | undefined;
  arriveeDate?: Stamp | undefined;
}

export const TravelCardItem = ({ departPlace, arriveePlace, departDate, arriveeDate, ...shared }: Trip) => (
  <Card
    {...shared}
    stops={[
      { place: departPlace, date: departDate, look: 'departure' },
      { place: arriveePlace, date: arriveeDate, since: departDate, look: 'arrival' },
    ]}
  />
);

interface Segment extends Shared {
  departPlace: string | undefined;
  arriveePlace: string | undefined;
  parentDateDepart: Stamp | undefined;
  parentDateArrive: Stamp | undefined;
  /** Pickup and drop-off; with fewer than two of them neither is known. */
  segmentPlaces: readonly (string | undefined)[];
  segmentDates: readonly (Stamp | undefined)[];
}

/** A part of a longer trip, between the ends of the whole one. */
export function TravelCardItemFull(trip: Segment) {
  const [pickup, dropOff] = trip.segmentPlaces.length < 2 ? [] : trip.segmentPlaces;
  const [from, to] = trip.segmentDates.length < 2 ? [] : trip.segmentDates;
  return (
    <Card
      label={trip.label}
      onOpen={trip.onOpen}
      stops={[
        { place: trip.departPlace, date: trip.parentDateDepart, look: 'outer' },
        { place: pickup, date: from, look: 'departure' },
        { place: dropOff, date: to, since: from, look: 'arrival' },
        { place: trip.arriveePlace, date: trip.parentDateArrive, since: trip.parentDateDepart, look: 'outer' },
      ]}
    >
      {trip.children}
    </Card>
  );
}
