// The prizes that the driver can have for points.
import { Gift } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useRef } from 'react';
import { lotGamificationcontroller } from '../../holders/LotGamificationcontroller';
import { t } from '../../lib/translation';
import { Block } from '../../ui/cards/Blocks';
import { Headline } from '../../ui/cards/Headline';
import { useOwnState } from '../../ui/pages/Frame';
import { Empty } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { ChoixLot } from './ChoixLot';
import { PagedPage } from './PagedPage';
import { ProductWidget } from './ProductWidget';
import css from './ShopPage.module.css';
import { _ShopPageState } from './ShopPage.state';

const Coming = observer(() => (
  <div className={css.lots} role="progressbar" aria-label={t('Chargement')}>
    {Array.from({ length: 10 }, (_, index) => (
      <Block key={index} className={css.coming} />
    ))}
  </div>
));

export default observer(({ page }: ScreenProps<'ShopPage'>) => {
  const state = useOwnState(_ShopPageState, page);
  const picture = useRef<Element>(undefined);
  return (
    <>
      <PagedPage
        title={t('Lots à gagner')}
        list={lotGamificationcontroller.lotGamifications}
        coming={<Coming />}
        empty={<Empty text={t('Aucun lot disponible.')} />}
        hasSign
      >
        {lots => (
          <>
            <Headline icon={Gift}>Découvrez nos lots à gagner</Headline>
            <div className={css.lots}>
              {lots.map((lot, index) => (
                <ProductWidget
                  key={index}
                  lot={lot}
                  onOpen={tapped => {
                    picture.current = tapped;
                    state.open(lot);
                  }}
                />
              ))}
            </div>
          </>
        )}
      </PagedPage>
      {state.lot && <ChoixLot state={state} lot={state.lot} from={picture.current!} />}
    </>
  );
});
