// Who drives a carpool trip, what they have written about it, and on what terms they take others along.
import {
  BadgeCheck,
  ChevronRight,
  Clock,
  Eye,
  Handshake,
  Hourglass,
  Luggage,
  MessageSquareText,
  Route,
  ShieldCheck,
  Star,
  Users,
  Venus,
  Waypoints,
  Zap,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import type { Reading } from '../../../flow/reading';
import { Translated } from '../../../flow/Translated';
import { couperTexteAvecTailleMax, maskDigits, seatsText, shortName } from '../../../lib/formats';
import { settings } from '../../../lib/settings';
import { t, translation } from '../../../lib/translation';
import type { Travel } from '../../../records/trip';
import { useOwnState } from '../../../ui/pages/Frame';
import { Avatar } from './Avatar';
import css from './DriverDetailsCard.module.css';
import { luggageOf } from './trip-state';

const LONGEST_NAME = 12;

/** Phone numbers are not given away here, in no language. */
const Comment = observer(({ text }: { text: string }) => {
  const translated = useOwnState(Translated, text);
  return (
    <div className={css.comment}>
      <h3>
        <MessageSquareText aria-hidden />
        {t('Commentaire')}
      </h3>
      <p>{maskDigits(translated.text)}</p>
    </div>
  );
});

const Chip = ({ icon: Icon, text }: { icon: LucideIcon; text: string }) => (
  <li>
    <Icon aria-hidden />
    {text}
  </li>
);

interface Props {
  travel: Travel;
  vip: Reading<boolean> | undefined;
  views: number;
}

export const DriverDetailsCard = observer(({ travel, vip, views }: Props) => {
  const { conducteur = {}, comment, nombrePlace, flexibilite, score = 0 } = travel;
  const { personne: { firstname = '', lastname } = {}, rating } = conducteur;
  const name = vip?.answer
    ? `${couperTexteAvecTailleMax(firstname, LONGEST_NAME)} VIP`
    : shortName(firstname, lastname, { between: ' ', longest: LONGEST_NAME });
  return (
    <section className={css.card}>
      {travel.conducteur && (
        <button
          type="button"
          className={css.driver}
          disabled={conducteur.id === undefined}
          onClick={() => void nav.push('UserDetails', { conducteur, hideContact: false })}
        >
          <Avatar of={conducteur} vip={vip?.answer ? vip : undefined} />
          <span className={css.about}>
            <b>{name}</b>
            <span>
              {rating !== undefined && (
                <i data-look="rating">
                  <Star aria-hidden />
                  {`${Number(rating.toFixed(1))}/5`}
                </i>
              )}
              {conducteur.userValidated && (
                <i>
                  <BadgeCheck aria-hidden />
                  {t('Vérifié')}
                </i>
              )}
              {score > 50 && (
                <i>
                  <Handshake aria-hidden />
                  {`${score}%`}
                </i>
              )}
            </span>
          </span>
          <ChevronRight aria-hidden />
        </button>
      )}
      {comment && <Comment key={comment} text={comment} />}
      <ul className={css.chips}>
        <Chip icon={ShieldCheck} text={settings.insurer} />
        {nombrePlace !== undefined && <Chip icon={Users} text={seatsText(nombrePlace)} />}
        {flexibilite !== undefined && <Chip icon={Clock} text={`${flexibilite} min`} />}
        <Chip icon={Luggage} text={translation.find(luggageOf(travel) ?? '')} />
        {travel.womenOnly && <Chip icon={Venus} text={t('Femmes')} />}
        {travel.modeReservation === 'AUTO' ? (
          <Chip icon={Zap} text={t('Automatique')} />
        ) : (
          <Chip icon={Hourglass} text={t('Sur demande')} />
        )}
        {travel.detour ? (
          <Chip icon={Waypoints} text={t('Détour possible')} />
        ) : (
          <Chip icon={Route} text={t('Direct')} />
        )}
        <Chip icon={Eye} text={`${views} ${t('vues')}`} />
      </ul>
    </section>
  );
});
