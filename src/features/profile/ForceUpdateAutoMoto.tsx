// The vehicle form that a new driver meets on the way to the home screen.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { VehicleForm } from '../../ui/fields/VehicleForm';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Certified } from './Certified';
import { _ForceUpdateAutoMotoState } from './ForceUpdateAutoMoto.state';

export default observer(({ page }: ScreenProps<'ForceUpdateAutoMoto'>) => {
  const state = useOwnState(_ForceUpdateAutoMotoState, page);
  return (
    <VehicleForm title={t('Informations Auto/Moto')} form={state.form} isLocked={state.isSaved} submit={state.submit}>
      <Certified text={t("Sécurité data certifiée par l'APDP")} typed={3} />
    </VehicleForm>
  );
});
