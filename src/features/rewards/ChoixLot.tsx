// The sheet in which the driver exchanges points for a prize.
import { CircleCheck, CircleQuestionMark } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useLayoutEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import type { LotGamification } from '../../records/statistics';
import { Button } from '../../ui/fields/Button';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { Loading } from '../../ui/pages/Outcome';
import css from './ChoixLot.module.css';
import { CustomProductImageHeader } from './CustomProductImageHeader';
import { moveInto } from './move-into';
import { Points } from './Points';
import type { _ShopPageState } from './ShopPage.state';

interface Props {
  state: _ShopPageState;
  lot: LotGamification;
  from: Element;
}

const Actions = observer(({ state, lot }: Omit<Props, 'from'>) => {
  if (state.isDone) return null;
  if (state.isProcessing) {
    return (
      <>
        <Loading />
        Traitement en cours...
      </>
    );
  }
  return (
    <>
      <Button look="outline" onClick={state.close}>
        {t('Annuler')}
      </Button>
      <Button onClick={() => void state.exchange(lot)}>
        <CircleCheck aria-hidden />
        {t('Valider')}
      </Button>
    </>
  );
});

export function ChoixLot({ state, lot, from }: Props) {
  const { seuil_points: points = 0, libelle } = lot;
  const content = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => moveInto(content.current!.firstElementChild!, from), [from]);
  return (
    <BottomSheet onClose={state.close} label={libelle}>
      <div ref={content} className={css.content}>
        <CustomProductImageHeader imageUrl={lot.image} className={css.picture} />
        <h2>{libelle}</h2>
        <Points count={points} />
        <p className={css.question}>
          <CircleQuestionMark aria-hidden />
          Voulez-vous vraiment échanger ce lot contre {points} point{points > 1 ? 's' : ''} ?
        </p>
        <div className={css.actions}>
          <Actions state={state} lot={lot} />
        </div>
      </div>
    </BottomSheet>
  );
}
