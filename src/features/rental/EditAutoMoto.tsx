// The form for a change to one of the driver's vehicles.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { VehicleForm } from '../../ui/fields/VehicleForm';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { _AutoMotoFormState } from './AutoMotoForm.state';

export default observer(({ page }: ScreenProps<'EditAutoMoto'>) => {
  const { form, isSaved, submit } = useOwnState(_AutoMotoFormState, page, page.needs.auto);
  return <VehicleForm title={t('Modifier les informations')} form={form} isLocked={isSaved} submit={submit} canLeave />;
});
