// Which carpool trip the driver is asked about: its day, and from where and when to where.
import { observer } from 'mobx-react-lite';
import type { Stamp } from '../../../lib/stamp';
import { translation } from '../../../lib/translation';
import { dateText, momentIn, textIn } from './notice';
import type { Notice } from './notice';
import frame from './ReviewPage.module.css';
import css from './Trip.module.css';

interface StopProps {
  place: string | undefined;
  date: Stamp | undefined;
  /** So many days later than the departure. */
  days?: number;
}
const Stop = observer(({ place, date, days = 0 }: StopProps) => (
  <li>
    <time>
      {date?.format(translation.locale, { timeStyle: 'short' })}
      {days > 0 && <small>+{days}</small>}
    </time>
    <i />
    <span>{place}</span>
  </li>
));

export const Trip = observer(({ data }: { data: Notice }) => {
  const [depart, arrivee] = [textIn(data.depart), textIn(data.arrivee)];
  const [from, to] = [momentIn(data.heureDepart), momentIn(data.heureArrivee)];
  if (!depart && !arrivee && !from) return null;
  return (
    <>
      {from && <p className={frame.date}>{dateText(from)}</p>}
      <ol className={css.trip}>
        <Stop place={depart} date={from} />
        <Stop place={arrivee} date={to} {...(from && to && { days: to.day - from.day })} />
      </ol>
    </>
  );
});
