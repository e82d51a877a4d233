// The driver's day in four cards: rides, turnover, the way to the next bonus, and points.
import { ArrowRight, Banknote, Route, Star, Target } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import { fcfa } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { StatisticsDay } from '../../records/statistics';
import css from './DayCards.module.css';

interface CardProps {
  icon: LucideIcon;
  title: string;
  wide?: boolean;
  onOpen: () => void;
  children: ReactNode;
}

const Card = ({ icon: Icon, title, wide = false, onOpen, children }: CardProps) => (
  <button type="button" className={css.card} data-wide={wide} onClick={onOpen}>
    <span className={css.title}>
      <Icon aria-hidden />
      {title}
      <ArrowRight aria-hidden />
    </span>
    {children}
  </button>
);

const openDashboard = () => void nav.push('DashboardPage', {}, 'slide');

export const DayCards = observer(({ statistics }: { statistics: StatisticsDay | undefined }) => {
  const { nbreTotal = 0, chiffreAffaire = 0, point_total = 0, objectif } = statistics ?? {};
  const { montantBonus = 0, coursesMinimales = 0 } = objectif ?? {};
  return (
    <section className={css.cards} data-known={statistics !== undefined}>
      <Card icon={Route} title={t('Trajets')} onOpen={openDashboard}>
        <b>{nbreTotal}</b>
      </Card>
      <Card icon={Banknote} title={t('CA Courses')} wide onOpen={openDashboard}>
        <b>{fcfa(chiffreAffaire)}</b>
      </Card>
      <Card icon={Target} title={t('Objectifs du jour')} wide onOpen={() => void nav.push('Objectifs')}>
        <span className={css.objective}>
          <span>
            <b>
              {nbreTotal} / {coursesMinimales}
            </b>{' '}
            courses
            <progress value={coursesMinimales && Math.min(nbreTotal, coursesMinimales)} max={coursesMinimales || 1} />
          </span>
          <em>+ {montantBonus}F</em>
        </span>
      </Card>
      <Card icon={Star} title={t('Scores')} onOpen={() => void nav.push('ScorePage')}>
        <b>{point_total}</b>
      </Card>
    </section>
  );
});
