// The driver's own page: who they are, and the way to everything that the platform knows of them.
import {
  Briefcase,
  Building2,
  Cake,
  CalendarCheck,
  CalendarX,
  Camera,
  Car,
  ChevronRight,
  CircleCheck,
  IdCard,
  LockKeyhole,
  LogOut,
  Mail,
  MapPin,
  MessageSquareText,
  Phone,
  ShieldHalf,
  Star,
  Trash2,
  UserRound,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import { profileProvider } from '../../holders/ProfileProvider';
import { couperTexteAvecTailleMax, fullDay } from '../../lib/formats';
import { habits, preferenceText } from '../../lib/travel-preferences';
import type { Habit } from '../../lib/travel-preferences';
import { t, translation } from '../../lib/translation';
import { session } from '../../services/session';
import { Picture } from '../../ui/cards/Picture';
import { questionIcons } from '../../ui/cards/travel-icons';
import { useOwnState } from '../../ui/pages/Frame';
import { DeletionQuestion, SignOutQuestion } from '../../ui/pages/LeavingQuestions';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import { TopBar } from '../../ui/pages/TopBar';
import { documents } from './documents';
import css from './ProfilPage.module.css';
import { _ProfilPageState } from './ProfilPage.state';
import { SectionSheet } from './SectionSheet';

const Header = observer(() => {
  const { user } = session;
  const isShown = user?.pictureVerified === true;
  const name = [user?.firstname ?? '', user?.lastname ?? ''].join(' ');
  const level = user?.level ? user.level.slice(2) : 'Debutant';
  return (
    <div className={css.driver}>
      <button
        type="button"
        className={css.face}
        aria-label={t('Photo')}
        onClick={() => void nav.push('ImageDisplayer', { displayType: 'PROFIL', verified: isShown })}
      >
        {isShown ? (
          <Picture
            className={css.photo}
            address={documents.PROFIL.address}
            alt=""
            before="ring"
            placeholder={<UserRound aria-hidden />}
          />
        ) : (
          <span className={css.missing}>
            <Camera aria-hidden />
            {t('Photo')}
          </span>
        )}
      </button>
      <div className={css.who}>
        <h2>
          <span>{couperTexteAvecTailleMax(name, 20)}</span>
          {user?.userValidated && <CircleCheck aria-label={t('Identité vérifiée')} />}
        </h2>
        <p>
          <Star aria-hidden />
          {user?.rating ?? 0}/5{translation.find(` | ${level}`)}
        </p>
      </div>
    </div>
  );
});

interface RowProps {
  icon: LucideIcon;
  label: string;
  value: string | undefined;
  isDanger?: boolean;
  onTap: () => void;
}
const Row = ({ icon: Icon, label, value, isDanger, onTap }: RowProps) => (
  <li>
    <button type="button" className={css.row} data-danger={isDanger} onClick={onTap}>
      <Icon aria-hidden />
      <span>
        <b>{label}</b>
        {value}
      </span>
      <ChevronRight aria-hidden />
    </button>
  </li>
);
const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className={css.card}>
    <h3>{title}</h3>
    <ul>{children}</ul>
  </section>
);

interface CardProps {
  open: () => void;
}
const Identity = observer(({ open }: CardProps) => {
  const { user } = session;
  const row = (icon: LucideIcon, label: string, ...parts: (string | undefined)[]) => (
    <Row icon={icon} label={label} value={parts.map(part => part ?? '').join(' ')} onTap={open} />
  );
  return (
    <Card title="Informations personnelles">
      {row(IdCard, 'Prénom / Nom', user?.firstname, user?.lastname)}
      {row(Phone, 'Numéro de téléphone', user?.indicatifTel, user?.tel)}
      {row(Mail, 'Email', user?.email)}
      {row(Cake, 'Date de naissance', user?.birthday)}
      {row(Briefcase, 'Profession', user?.profession)}
      {row(MapPin, 'Adresse', user?.adresse)}
      {row(Building2, 'Lieu de travail', user?.workPlaceName)}
    </Card>
  );
});

const labels: Record<Habit, string> = {
  userType: "Type d'utilisateur",
  enjoyMusicInCar: 'Musique en voiture',
  discussInCar: 'Discussion en voiture',
  smokeInCar: 'Fumer en voiture',
  eatInCar: 'Manger en voiture',
  acceptPeopleDisabilities: 'Personnes à mobilité réduite',
  tolerateStops: 'Arrêts durant le trajet',
};
const Preferences = observer(({ open }: CardProps) => (
  <Card title="Préférences">
    {habits.map(habit => {
      const answer = preferenceText(habit, profileProvider.preferences?.[habit]);
      return <Row key={habit} icon={questionIcons[habit]} label={labels[habit]} value={answer} onTap={open} />;
    })}
  </Card>
));

const Insurance = observer(({ open }: CardProps) => {
  const { assureur, typeAssurance, assuredAt, assuranceEndAt } = profileProvider.permis ?? {};
  return (
    <Card title="Assurance">
      <Row icon={Building2} label="Assureur" value={assureur} onTap={open} />
      <Row icon={ShieldHalf} label="Type d'assurance" value={typeAssurance} onTap={open} />
      <Row icon={CalendarCheck} label="Date d'assurance" value={assuredAt && fullDay(assuredAt)} onTap={open} />
      <Row
        icon={CalendarX}
        label="Date de fin d'assurance"
        value={assuranceEndAt && fullDay(assuranceEndAt)}
        onTap={open}
      />
    </Card>
  );
});

export default observer(({ page }: ScreenProps<'ProfilPage'>) => {
  const state = useOwnState(_ProfilPageState, page);
  const { section, open, signOut, deletion } = state;
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <div className={css.bar}>
          <TopBar title="Votre profil" />
        </div>
        <Header />
        <Identity open={() => open('identity')} />
        <Preferences open={() => open('preferences')} />
        <Insurance open={() => open('insurance')} />
        <Card title="Auto/Moto">
          <Row icon={Car} label="Véhicule" value="Ajouter ou modifier votre véhicule" onTap={() => open('vehicles')} />
        </Card>
        <Card title="Avis">
          <Row icon={Star} label="Avis reçus" value="Consulter les avis reçus" onTap={() => open('received')} />
          <Row
            icon={MessageSquareText}
            label="Avis émis"
            value="Consulter les avis émis"
            onTap={() => open('written')}
          />
        </Card>
        <Card title="Autres">
          <Row
            icon={LockKeyhole}
            label="Modifier le mot de passe"
            value="Changer votre mot de passe"
            onTap={() => void nav.push('EditPassword')}
          />
          <Row icon={LogOut} label="Déconnexion" value="Se déconnecter de l'application" onTap={signOut.ask} />
          <Row
            icon={Trash2}
            label="Supprimer le compte"
            value="Supprimer définitivement votre compte"
            isDanger
            onTap={deletion.ask}
          />
        </Card>
      </main>
      {section && <SectionSheet state={state} section={section} />}
      <SignOutQuestion signOut={signOut} outside={false} />
      <DeletionQuestion deletion={deletion} />
    </ConnectionGuard>
  );
});
