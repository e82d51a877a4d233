// Who somebody is, and how the driver reaches them.
import { BadgeCheck, ChevronRight, MessageCircle, Phone, PhoneCall, Star, UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { openConversation } from '../../tasks/conversation';
import { canPlaceCalls, placeCall } from '../../tasks/place-call';
import { openProfile } from '../../tasks/public-profile';
import { shortName } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import { callNumber } from '../../services/contact';
import { usePage } from '../pages/Frame';
import css from './Person.module.css';
import { Picture } from './Picture';

type Somebody = Partial<
  Pick<User, 'id' | 'firstname' | 'lastname' | 'userValidated' | 'rating' | 'indicatifTel' | 'tel'>
>;

interface ContactProps {
  person: Somebody;
  /** Whom a call reaches, where that is somebody else. */
  phone?: Somebody;
}

/** The ways to somebody, side by side. */
export const Contact = observer(({ person, phone = person }: ContactProps) => {
  const page = usePage();
  const { id } = person;
  const { indicatifTel = '', tel = '' } = phone;
  return (
    <div className={css.ways}>
      {id !== undefined && (
        <button type="button" onClick={() => void openConversation(page, id)}>
          {t('Chat')}
          <MessageCircle aria-hidden />
        </button>
      )}
      <button type="button" onClick={() => callNumber(indicatifTel + tel)}>
        {t('Appel direct')}
        <Phone aria-hidden />
      </button>
      {id !== undefined && canPlaceCalls() && (
        <button type="button" onClick={() => void placeCall(page, { id, firstname: person.firstname })}>
          {t('Appel gratuit')}
          <PhoneCall aria-hidden />
        </button>
      )}
    </div>
  );
});

interface Props extends ContactProps {
  /** The address of a picture that may be shown. */
  picture: string | undefined;
  /** What stands there until it has come. */
  before?: 'block' | 'ring';
  /** How they are called, where that is not their first name and an initial. */
  name?: string;
  /** Whether the page scrolls, and need not save height on a low phone. */
  isRoomy?: boolean;
  /** Their profile offers no other way to a conversation. */
  hideContact?: boolean;
}

export const Person = observer(({ picture, before = 'block', name, isRoomy, hideContact, ...contact }: Props) => {
  const page = usePage();
  const { id = 0, firstname, lastname, userValidated, rating } = contact.person;
  return (
    <div className={css.person} data-roomy={isRoomy}>
      <button type="button" className={css.row} onClick={() => void openProfile(page, id, hideContact)}>
        <span className={css.photo}>
          <Picture address={picture} alt="" before={before} placeholder={<UserRound aria-hidden />} />
          {userValidated && <BadgeCheck className={css.verified} aria-label={t('Identité vérifiée')} />}
        </span>
        <span className={css.name}>
          <b>{name ?? shortName(firstname, lastname)}</b>
          {rating !== undefined && (
            <span>
              <Star aria-hidden /> {rating}/5
            </span>
          )}
        </span>
        <ChevronRight aria-hidden />
      </button>
      <Contact {...contact} />
    </div>
  );
});
