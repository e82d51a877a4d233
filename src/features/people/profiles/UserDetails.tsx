// The public profile of somebody else: who gets on with the driver, and what others say of them.
import {
  Briefcase,
  CalendarDays,
  ChevronDown,
  ChevronUp,
  CircleCheck,
  IdCard,
  MessageSquareText,
  Phone,
  Route,
  Star,
  UserRound,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { couperTexteAvecTailleMax, fullDay, shortName } from '../../../lib/formats';
import { Stamp } from '../../../lib/stamp';
import { habits, preferenceText } from '../../../lib/travel-preferences';
import { t, translation } from '../../../lib/translation';
import type { Label } from '../../../lib/translation';
import type { Preferences } from '../../../records/account';
import type { UserDetailsObject } from '../../../records/statistics';
import type { Conducteur } from '../../../records/trip';
import { IconTile } from '../../../ui/cards/IconTile';
import { Picture } from '../../../ui/cards/Picture';
import { ReviewCard } from '../../../ui/cards/ReviewCard';
import { questionIcons } from '../../../ui/cards/travel-icons';
import { Button } from '../../../ui/fields/Button';
import { Stars } from '../../../ui/fields/Stars';
import { BackButton } from '../../../ui/map/BackButton';
import { useOwnState } from '../../../ui/pages/Frame';
import { LongList } from '../../../ui/pages/LongList';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Empty, Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import css from './UserDetails.module.css';
import { _UserDetailsState } from './UserDetails.state';

const LONGEST_NAME = 20;
const levels = new Map<string | undefined, Label>([
  ['K-Débutant', 'Débutant'],
  ['K-Qualifié', 'Qualifié'],
]);
const kinds = new Map<string | undefined, Label>([
  ['CONDUCTEUR', 'est un conducteur'],
  ['PARTICULIER', 'est un particulier'],
  ['TAXIMAN', 'est un taxi professionnel'],
  ['SOCIETE', 'est une société de transport'],
  ['PASSAGER', 'est un passager'],
  ['TRICYCLE', 'est un conducteur de tricycle'],
]);

interface Props {
  state: _UserDetailsState;
  details: UserDetailsObject;
}

/** The photo, where the platform has verified it; a VIP shows none. */
const Face = observer(({ state: { isVip }, of }: { state: _UserDetailsState; of: Conducteur }) => {
  const isShown = Boolean(of.profile && of.pictureVerified);
  const nobody = <UserRound className={css.nobody} aria-hidden />;
  return (
    <div className={css.face}>
      {isShown && !isVip ? <Picture address={of.profile} alt={t('Photo')} placeholder={nobody} /> : !isShown && nobody}
      {isShown && isVip !== false && <div className={css.vip}>{isVip ? 'VIP' : <Loading />}</div>}
    </div>
  );
});

const Name = observer(({ state: { isVip, details }, of }: { state: _UserDetailsState; of: Conducteur }) => {
  const { firstname = '', lastname } = of.personne ?? {};
  return (
    <h1 className={css.name}>
      {isVip ? (
        <span>
          <Star aria-hidden />
          {couperTexteAvecTailleMax(firstname, LONGEST_NAME)} VIP
        </span>
      ) : (
        shortName(firstname, lastname, { between: ' ', longest: LONGEST_NAME })
      )}
      {details?.userValidated && <CircleCheck aria-label={t('Identité vérifiée')} />}
    </h1>
  );
});

const Identity = observer(({ state, details, hideContact }: Props & { hideContact: boolean }) => {
  const age = details.personne?.age;
  return (
    <>
      <p className={css.level}>
        {age === undefined ? '--' : t('{age} ans', { age })}
        <i />
        {t(levels.get(details.niveau) ?? 'Ambassadeur')}
      </p>
      <div className={css.ways} data-alone={hideContact || undefined}>
        <Button className={css.report} onClick={state.report}>
          {t('Signaler')}
        </Button>
        {state.isReachable && (
          <Button className={css.contact} onClick={state.contact}>
            {t('Contacter')}
          </Button>
        )}
      </div>
    </>
  );
});

const Lines = ({ title, children }: { title?: string; children: ReactNode }) => (
  <section className={css.card}>
    {title && <h2>{title}</h2>}
    <ul>{children}</ul>
  </section>
);
const Line = ({ icon, children }: { icon: LucideIcon; children: ReactNode }) => (
  <li>
    <IconTile icon={icon} size={42} />
    <p>{children}</p>
  </li>
);

const Verified = observer(({ details }: { details: UserDetailsObject }) => {
  const { telephoneVerified, permisVerified, cniVerified } = details;
  if (!telephoneVerified && !permisVerified && !cniVerified) return null;
  return (
    <Lines>
      {telephoneVerified && <Line icon={Phone}>{t('Numéro de téléphone vérifié')}</Line>}
      {permisVerified && <Line icon={IdCard}>{t('Permis vérifié')}</Line>}
      {cniVerified && <Line icon={CircleCheck}>{t("Pièce d'identité vérifiée")}</Line>}
    </Lines>
  );
});

const Habits = observer(({ preferences }: { preferences: Preferences }) => (
  <Lines title={t('Préférences')}>
    {habits.map(
      habit =>
        habit !== 'userType' && (
          <Line key={habit} icon={questionIcons[habit]}>
            {preferenceText(habit, preferences[habit])}
          </Line>
        ),
    )}
  </Lines>
));

/** "mars 2024" */
const membreFrom = (dateCreation = '') =>
  Stamp.parse(dateCreation)?.format(translation.locale, { month: 'long', year: 'numeric' }) ?? '--';

const Statistics = observer(({ details, firstname }: { details: UserDetailsObject; firstname: string | undefined }) => {
  const { nombreTrajet: count, dateCreation, userType } = details;
  const kind = kinds.get(userType);
  return (
    <Lines>
      {count !== undefined && (
        <Line icon={Route}>
          {count > 1 ? t('{count} trajets publiés', { count }) : t('{count} trajet publié', { count })}
        </Line>
      )}
      <Line icon={CalendarDays}>{t('Membre depuis {date}', { date: membreFrom(dateCreation) })}</Line>
      {firstname && kind && <Line icon={UserRound}>{`${firstname} ${t(kind).toLowerCase()}.`}</Line>}
    </Lines>
  );
});

const Reviews = observer(({ state: { avis } }: { state: _UserDetailsState }) => {
  if (!avis) return <Loading />;
  if (avis.length === 0) return <Empty text={t('Aucun avis.')} />;
  return (
    <LongList items={avis} height={150}>
      {(review, index) => {
        const date = review.dateAvis && Stamp.parse(review.dateAvis);
        return (
          <ReviewCard key={review.id ?? index} about={review.sender} text={review.avis}>
            <span className={css.rating}>
              <Stars value={review.rating ?? 0} />
              {date && fullDay(date)}
            </span>
          </ReviewCard>
        );
      }}
    </LongList>
  );
});

export default observer(({ page }: ScreenProps<'UserDetails'>) => {
  const state = useOwnState(_UserDetailsState, page);
  const { details, preferences, showAvis } = state;
  const { conducteur, hideContact } = page.needs;
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <div className={css.bar}>
          <BackButton />
        </div>
        <Face state={state} of={conducteur} />
        <div className={css.content}>
          {details ? (
            <>
              <section className={css.card}>
                <Name state={state} of={conducteur} />
                <Identity state={state} details={details} hideContact={hideContact} />
              </section>
              <Lines>
                <Line icon={Briefcase}>{details.personne?.profession || '--'}</Line>
                <Line icon={MessageSquareText}>{details.personne?.apropos || '--'}</Line>
              </Lines>
              <Verified details={details} />
              {preferences && <Habits preferences={preferences} />}
              <Statistics details={details} firstname={conducteur.personne?.firstname} />
              <section className={css.card}>
                <button type="button" className={css.toggle} aria-expanded={showAvis} onClick={state.toggleAvis}>
                  <span>
                    {showAvis ? <ChevronUp aria-hidden /> : <ChevronDown aria-hidden />}
                    {showAvis ? t('Fermer avis ici') : t('Voir avis ici')}
                  </span>
                  <Stars value={details.rating ?? 0} />
                </button>
                {showAvis && <Reviews state={state} />}
              </section>
            </>
          ) : (
            <Loading />
          )}
        </div>
      </main>
    </ConnectionGuard>
  );
});
