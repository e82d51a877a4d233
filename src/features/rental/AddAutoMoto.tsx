// The form for another vehicle.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { VehicleForm } from '../../ui/fields/VehicleForm';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { _AutoMotoFormState } from './AutoMotoForm.state';

export default observer(({ page }: ScreenProps<'AddAutoMoto'>) => {
  const { form, isSaved, submit } = useOwnState(_AutoMotoFormState, page);
  return (
    <VehicleForm title={t('Compléter les informations')} form={form} isLocked={isSaved} submit={submit} canLeave />
  );
});
