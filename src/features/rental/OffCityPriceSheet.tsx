// Asks the owner for the price of a day out of town.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { AmountField } from '../../ui/fields/AmountField';
import { Button } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { SheetHead } from '../../ui/pages/SheetHead';
import type { _DemandeLocationItemState } from './DemandeLocationItem.state';
import css from './OffCityPriceSheet.module.css';

export const OffCityPriceSheet = observer(({ state }: { state: _DemandeLocationItemState }) => (
  <BottomSheet onClose={state.closePrice} label={t('Prix hors ville')}>
    <Form className={css.sheet} submit={state.confirmPrice}>
      <SheetHead title={t('Prix hors ville')} onClose={state.closePrice} />
      <p>{t('Définissez le prix journalier pour les locations hors ville')}</p>
      <b>{t('Prix journalier')}</b>
      <AmountField amount={state.price} label={t('Prix journalier')} hint={t('Entrez le prix')} unit="FCFA" />
      <Button type="submit" wide>
        {t('Confirmer')}
      </Button>
    </Form>
  </BottomSheet>
));
