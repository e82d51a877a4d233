// How the driver travels, as they have told it, and the way to the questions.
import { Pencil, Plus, SlidersHorizontal } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import { profileProvider } from '../../../holders/ProfileProvider';
import { t } from '../../../lib/translation';
import { findAnswer, habits, preferenceText } from '../../../lib/travel-preferences';
import type { Habit } from '../../../lib/travel-preferences';
import { Button } from '../../../ui/fields/Button';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { AnswerPicture } from './AnswerPicture';
import css from './ProfilPreferencesTab.module.css';

/** Of the picture that stands for an answer that nobody knows. */
const colours: Record<Habit, string> = {
  userType: 'var(--green)',
  enjoyMusicInCar: 'var(--purple)',
  discussInCar: 'var(--amber)',
  smokeInCar: 'var(--red)',
  eatInCar: 'var(--orange)',
  acceptPeopleDisabilities: 'var(--blue)',
  tolerateStops: 'var(--grey)',
};

const Nothing = observer(() => (
  <div className={css.nothing}>
    <span>
      <SlidersHorizontal aria-hidden />
    </span>
    <h2>{t('Aucune préférence')}</h2>
    <p>{t('Définissez vos préférences pour personnaliser votre expérience')}</p>
    <Button wide onClick={() => void nav.push('PreferencesUpdaterPage')}>
      <Plus aria-hidden />
      {t('Ajouter des préférences')}
    </Button>
  </div>
));

export default observer(({ page }: ScreenProps<'ProfilPreferencesTab'>) => {
  const { preferences } = profileProvider;
  if (!preferences) return <Nothing />;
  const change = () => {
    page.needs.leave?.();
    void nav.push('PreferencesUpdaterPage', {}, 'instant');
  };
  return (
    <div className={css.tab}>
      <ul>
        {habits.map(habit => {
          const answer = preferences[habit];
          const colour = findAnswer(habit, answer) ? undefined : colours[habit];
          return (
            <li key={habit}>
              <span className={css.picture} style={{ color: colour }}>
                <AnswerPicture asked={habit} answer={answer} />
              </span>
              {answer === undefined ? 'Non indiqué' : preferenceText(habit, answer)}
            </li>
          );
        })}
      </ul>
      <Button wide onClick={change}>
        <Pencil aria-hidden />
        {t('Modifier')}
      </Button>
    </div>
  );
});
