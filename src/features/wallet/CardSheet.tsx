// The sheet around the card vendor's fields.
import { LockKeyhole } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t, translation } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { SheetHead } from '../../ui/pages/SheetHead';
import css from './CardSheet.module.css';
import type { CardSheetState } from './CardSheet.state';

export const CardSheet = observer(({ state }: { state: CardSheetState }) => {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => state.mount(box.current!), [state]);
  const title = t('Paiement par carte');
  return (
    <BottomSheet fixed back onClose={state.cancel} label={title} className={css.sheet}>
      <SheetHead title={title} isHeld={state.isCharging} onClose={state.cancel} />
      <div ref={box} className={css.fields} inert={state.isCharging} />
      {state.fault && <p role="alert">{state.fault}</p>}
      <Button wide disabled={state.isCharging || !state.isReady} onClick={() => void state.pay()}>
        <LockKeyhole aria-hidden />
        {state.isCharging
          ? t('Veuillez patienter...')
          : t('Payer {amount} FCFA', { amount: state.charged.toLocaleString(translation.locale) })}
      </Button>
    </BottomSheet>
  );
});
