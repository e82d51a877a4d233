// Who rides, and how to reach them.
import { BadgeCheck, ChevronRight, MessageCircle, Phone, Star, UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { shortName } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { DemandeCourse } from '../../records/ride';
import { usePage } from '../../ui/pages/Frame';
import { Picture } from '../../ui/cards/Picture';
import { callPassenger, openChat, openProfile } from './contact-passenger';
import css from './Passenger.module.css';

export const Passenger = observer(({ ride }: { ride: DemandeCourse }) => {
  const page = usePage();
  const { conducteur, passager } = ride;
  if (!conducteur || !passager) return null;
  const { firstname, lastname, profile, pictureVerified, userValidated, rating } = passager;
  return (
    <div className={css.passenger}>
      <button type="button" className={css.person} onClick={() => void openProfile(page, ride)}>
        <span className={css.photo}>
          <Picture address={pictureVerified ? profile : undefined} alt="" placeholder={<UserRound aria-hidden />} />
          {userValidated && <BadgeCheck className={css.verified} aria-label={t('Identité vérifiée')} />}
        </span>
        <span className={css.name}>
          <b>{shortName(firstname, lastname)}</b>
          {rating !== undefined && (
            <span>
              <Star aria-hidden /> {rating}/5
            </span>
          )}
        </span>
        <ChevronRight aria-hidden />
      </button>
      <div className={css.ways}>
        <button type="button" onClick={() => void openChat(page, ride)}>
          {t('Chat')}
          <MessageCircle aria-hidden />
        </button>
        <button type="button" onClick={() => callPassenger(ride)}>
          {t('Appel direct')}
          <Phone aria-hidden />
        </button>
      </div>
    </div>
  );
});
