// What the work has brought: totals, and a year month by month.
import { Banknote, ChevronDown, Gift, HandCoins, Leaf, MapPin, Route } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t, type Label } from '../../lib/translation';
import { IconTile } from '../../ui/cards/IconTile';
import { CardsPage } from '../../ui/pages/CardsPage';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Spinner } from '../../ui/pages/Spinner';
import { ColumnChart } from './ColumnChart';
import css from './DashboardPage.module.css';
import { _DashboardPageState, totalText, yearOf } from './DashboardPage.state';
import type { Measure, Total } from './DashboardPage.state';
import { YearPicker } from './YearPicker';

const CARDS: readonly (readonly [Total, Label, LucideIcon])[] = [
  ['distance', 'Distance en Km', MapPin],
  ['courses', 'Trajets effectués', Route],
  ['gains', 'CA courses', Banknote],
  ['carbon', 'CO2 évités en Kg', Leaf],
  ['percu', 'Gains perçus', HandCoins],
  ['bonus', 'Total bonus', Gift],
];

type Props = { state: _DashboardPageState };

const StatCard = observer(({ state, total, label, icon }: Props & { total: Total; label: Label; icon: LucideIcon }) => (
  <div className={css.total}>
    <dt>{t(label)}</dt>
    <dd>
      <IconTile icon={icon} size={36} />
      {totalText(state.totals[total]) ?? <Spinner size={20} />}
    </dd>
  </div>
));

const ChartSection = observer(({ state, measure }: Props & { measure: Measure }) => {
  const { values, sum } = yearOf(state.months[measure].answer, measure);
  const isMoney = measure === 'chiffreAffaire';
  const name = isMoney ? 'Total CA' : 'Courses réalisées';
  return (
    <section className={css.chart}>
      <h2>{sum === undefined ? name : `${name} : ${sum}${isMoney ? ' fcfa' : ''}`}</h2>
      <ColumnChart values={values} colour={isMoney ? 'var(--blue)' : 'var(--green)'} />
    </section>
  );
});

export default observer(({ page }: ScreenProps<'DashboardPage'>) => {
  const state = useOwnState(_DashboardPageState, page);
  return (
    <ConnectionGuard>
      <CardsPage title={t('Tableau de bord')}>
        <dl className={css.totals}>
          {CARDS.map(([total, label, icon]) => (
            <StatCard key={total} state={state} total={total} label={label} icon={icon} />
          ))}
        </dl>
        <button type="button" className={css.year} onClick={() => state.choose(true)}>
          {state.year}
          <ChevronDown aria-hidden />
        </button>
        <ChartSection state={state} measure="chiffreAffaire" />
        <ChartSection state={state} measure="nbreTotal" />
        {state.isChoosing && (
          <YearPicker year={state.year} onChoose={state.setYear} onClose={() => state.choose(false)} />
        )}
      </CardsPage>
    </ConnectionGuard>
  );
});
