// The driver's points, what they depend on, and the ways to the prizes.
import { CircleCheck, CircleX, EyeOff, List, Medal } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { userProvider } from '../../holders/UserProvider';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Foot } from '../../ui/pages/Foot';
import { BarButton, TopBar } from '../../ui/pages/TopBar';
import { Gauge } from './Gauge';
import css from './ScorePage.module.css';

export default observer(() => {
  const { point_total, total_etoile_recu, course_terminee, course_ignoree, course_annulee } =
    userProvider.statisticsDay ?? {};
  const factors = [
    ['Étoiles', Medal, total_etoile_recu],
    ['Effectuées', CircleCheck, course_terminee],
    ['Ignorées', EyeOff, course_ignoree],
    ['Annulées', CircleX, course_annulee],
  ] as const;
  return (
    <main>
      <div className={css.content}>
        <TopBar title={t('Votre Score')}>
          <BarButton label={t('Historique des lots')} icon={List} onClick={() => void nav.push('HistoriqueLots')} />
        </TopBar>
        <Gauge points={point_total ?? 0} />
        <p>
          Accumulez des points et échangez-les contre des lots si nous en avons en stock. Vos points dépendent des
          facteurs ci-dessous
        </p>
        <dl>
          {factors.map(([label, Icon, value = 0]) => (
            <div key={label}>
              <dt>
                <Icon aria-hidden />
                {label}
              </dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      </div>
      <Foot>
        <Button wide onClick={() => void nav.push('ShopPage')}>
          {t('Lots à gagner')}
        </Button>
      </Foot>
    </main>
  );
});
