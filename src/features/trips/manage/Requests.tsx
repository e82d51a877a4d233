// Those who have asked for seats, and the driver's answer to each of them.
import { Check, CircleCheck, Hourglass, X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import type { Passager } from '../../../records/trip';
import { TitledCard } from '../../../ui/cards/TitledCard';
import { Button } from '../../../ui/fields/Button';
import { Spinner } from '../../../ui/pages/Spinner';
import { PersonRow } from './PersonRow';
import css from './Requests.module.css';
import type { _TrajetDetailsState } from './TrajetDetails.state';

type Props = { state: _TrajetDetailsState; booking: Passager };

const PendingPassager = observer(({ state, booking }: Props) => {
  const somebody = state.people.get(booking.idClient ?? 0);
  const isCancelled = state.trip?.statutTrajet === 'ANNULE';
  const { isComing, answer } = somebody.details;
  if (isComing) {
    return (
      <li className={css.coming}>
        <Spinner size={24} />
      </li>
    );
  }
  return (
    <li>
      <PersonRow somebody={somebody} seats={booking.nbrPlaceReserve} />
      {!answer ? null : booking.statut === 'ACCEPTE' ? (
        <p className={css.accepted}>
          <CircleCheck aria-hidden />
          {t('Demande validée')}
        </p>
      ) : isCancelled ? null : (
        <div className={css.answers}>
          <Button onClick={() => void state.answer(booking, true)}>
            <Check aria-hidden />
            {t('Valider')}
          </Button>
          <Button className={css.reject} onClick={() => void state.answer(booking, false)}>
            <X aria-hidden />
            {t('Rejeter')}
          </Button>
        </div>
      )}
    </li>
  );
});

export const Requests = ({ state, requests }: { state: _TrajetDetailsState; requests: Passager[] }) => (
  <TitledCard icon={Hourglass} title={t('Demandes en attente')} count={requests.length}>
    <ul className={css.requests}>
      {requests.map(booking => (
        <PendingPassager key={booking.id} state={state} booking={booking} />
      ))}
    </ul>
  </TitledCard>
);
