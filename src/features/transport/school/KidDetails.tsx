// What the driver must know of a child: who it is, where it lives and learns, and what harms it.
import { Baby, Hospital, Lightbulb, MapPin, School, TriangleAlert, UserRound, UsersRound } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { KidData } from '../../../records/school';
import { Picture } from '../../../ui/cards/Picture';
import { TitledCard } from '../../../ui/cards/TitledCard';
import { useOwnState } from '../../../ui/pages/Frame';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { TopBar } from '../../../ui/pages/TopBar';
import css from './KidDetails.module.css';
import { _KidDetailsState } from './KidDetails.state';

interface Tile {
  icon: LucideIcon;
  label: string;
  value: string | undefined;
  colour: string;
}

const Tiles = ({ tiles }: { tiles: Tile[] }) => (
  <dl className={css.tiles}>
    {tiles.map(({ icon: Icon, label, value, colour }) => (
      <div key={label}>
        <Icon aria-hidden style={{ color: colour }} />
        <dt>{label}</dt>
        <dd>{value || 'Non spécifié'}</dd>
      </div>
    ))}
  </dl>
);

/** The platform's own words: they stand as they are in every language. */
const Sections = ({ child }: { child: KidData }) => (
  <>
    <TitledCard icon={UserRound} title="Informations personnelles">
      <Tiles
        tiles={[
          { icon: UsersRound, label: 'Date de naissance', value: child.birthday, colour: '#c2185b' },
          { icon: School, label: 'École', value: child.school, colour: '#8a5a00' },
        ]}
      />
    </TitledCard>
    <TitledCard icon={MapPin} title="Adresses">
      <Tiles
        tiles={[
          { icon: MapPin, label: 'Domicile', value: child.home, colour: 'var(--green)' },
          { icon: MapPin, label: 'École', value: child.schoolAdresse, colour: '#a66b00' },
        ]}
      />
    </TitledCard>
    <TitledCard icon={Hospital} title="Informations médicales">
      <Tiles
        tiles={[
          { icon: TriangleAlert, label: 'Allergies', value: child.allergieInfo, colour: 'var(--red)' },
          { icon: Lightbulb, label: 'Besoins spéciaux', value: child.besoinsSpeciaux, colour: '#303f9f' },
        ]}
      />
    </TitledCard>
  </>
);

const NoPhoto = () => <Baby className={css.none} aria-hidden />;

const Photo = observer(({ state: { kid, openPhoto } }: { state: _KidDetailsState }) => {
  const address = kid.answer?.profil_link;
  return (
    <div className={css.photo}>
      {address ? (
        <button type="button" aria-label={t('Photo')} onClick={() => openPhoto(address)}>
          <Picture address={address} alt="" isKept={false} before="placeholder" placeholder={null} />
        </button>
      ) : (
        <div>
          <NoPhoto />
        </div>
      )}
    </div>
  );
});

export default observer(({ page }: ScreenProps<'KidDetails'>) => {
  const state = useOwnState(_KidDetailsState, page);
  const { answer: child } = state.kid;
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <TopBar />
        <Photo state={state} />
        {child ? (
          <div className={css.content}>
            <h1>
              <Baby aria-hidden />
              {shortName(child.firstname, child.lastname, { between: ' ' })}
            </h1>
            <Sections child={child} />
          </div>
        ) : (
          <Loading />
        )}
      </main>
    </ConnectionGuard>
  );
});
