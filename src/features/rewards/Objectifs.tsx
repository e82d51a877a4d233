// What the platform pays for a day's rides, and how far the driver is.
import { observer } from 'mobx-react-lite';
import { dayText } from '../../lib/formats';
import { today } from '../../lib/today';
import { t } from '../../lib/translation';
import { DayPage } from '../../ui/pages/DayPage';
import { useOwnState } from '../../ui/pages/Frame';
import { Empty, Loading } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import css from './Objectifs.module.css';
import { _ObjectifsState } from './Objectifs.state';

const Objectives = observer(({ state }: { state: _ObjectifsState }) => {
  const { answer, hasFailed } = state.day;
  if (hasFailed) return <p className={css.failed}>{t('Une erreur est survenue.')}</p>;
  if (!answer) return <Loading />;
  const { date, objectives } = answer;
  const levels = objectives.objectifs.toSorted((a, b) => a.niveauObjectif - b.niveauObjectif);
  const goal = levels.at(-1);
  if (!goal) return <Empty text={t('Aucune donnée disponible.')} />;
  const { coursesMinimales: wanted, montantBonus: bonus } = goal;
  return (
    <>
      <section className={css.summary}>
        <div>
          <span>{date.sameDay(today()) ? t("Aujourd'hui") : dayText(date)}</span>
          <strong>{`${state.rides} / ${wanted} courses`}</strong>
        </div>
        <b>{`+ ${bonus} F CFA`}</b>
      </section>
      <progress
        className={css.progress}
        aria-label={t('Objectifs du jour')}
        value={wanted > 0 ? Math.min(1, state.rides / wanted) : 1}
      />
      <ol className={css.levels}>
        {levels.map(({ montantBonus, coursesMinimales }, index) => (
          <li key={index}>
            <b>{montantBonus} F</b>
            {coursesMinimales} courses
          </li>
        ))}
      </ol>
      <p className={css.information}>
        <span>Classe de véhicule : {objectives.type}</span>
        <span>Heure de virement : 23h 59 (Portefeuille)</span>
      </p>
    </>
  );
});

export default observer(({ page }: ScreenProps<'Objectifs'>) => {
  const state = useOwnState(_ObjectifsState, page);
  return (
    <DayPage calendar={state.calendar}>
      <div key={state.choices} className={css.day}>
        <Objectives state={state} />
      </div>
    </DayPage>
  );
});
