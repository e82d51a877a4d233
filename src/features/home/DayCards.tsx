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

const DashboardCard = ({ value, ...card }: Omit<CardProps, 'children'> & { value: string }) => (
  <Card {...card}>
    <b>{value}</b>
  </Card>
);

interface Objective {
  montantBonus: number;
  coursesMinimales: number;
  nbreTotal: number;
  onOpen: () => void;
}

const ObjectivesCard = ({ montantBonus, coursesMinimales, nbreTotal, onOpen }: Objective) => (
  <Card icon={Target} title={t('Objectifs du jour')} wide onOpen={onOpen}>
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
);

const openDashboard = () => void nav.push('DashboardPage', {}, 'slide');

export const DayCards = observer(({ statistics }: { statistics: StatisticsDay | undefined }) => {
  const { nbreTotal = 0, chiffreAffaire = 0, point_total = 0, objectif } = statistics ?? {};
  return (
    <section className={css.cards} data-known={statistics !== undefined}>
      <DashboardCard icon={Route} title={t('Trajets')} value={String(nbreTotal)} onOpen={openDashboard} />
      <DashboardCard icon={Banknote} title={t('CA Courses')} value={fcfa(chiffreAffaire)} wide onOpen={openDashboard} />
      <ObjectivesCard
        montantBonus={objectif?.montantBonus ?? 0}
        coursesMinimales={objectif?.coursesMinimales ?? 0}
        nbreTotal={nbreTotal}
        onOpen={() => void nav.push('Objectifs')}
      />
      <DashboardCard
        icon={Star}
        title={t('Scores')}
        value={String(point_total)}
        onOpen={() => void nav.push('ScorePage')}
      />
    </section>
  );
});
