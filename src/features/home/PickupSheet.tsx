// The sheet on which a driver enters who was met on the road and where the ride goes, and starts it.
import { Search } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { userPickupProvider } from '../../holders/UserPickupProvider';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { Button } from '../../ui/fields/Button';
import { ChoiceField } from '../../ui/fields/ChoiceField';
import { Field } from '../../ui/fields/Field';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import { PhoneField } from '../../ui/fields/PhoneField';
import css from './PickupSheet.module.css';
import { _PickupSheetState } from './PickupSheet.state';

export const PickupSheet = observer(({ onClose }: { onClose: () => void }) => {
  const state = useOwnState(_PickupSheetState, usePage(), onClose);
  const { phoneController, codeParrainController } = userPickupProvider;
  return (
    <BottomSheet label={t('Info client')} className={css.sheet} outside={false} back={false} onClose={state.close}>
      <h2>{t('Info client')}</h2>
      <PhoneField phone={phoneController} label={t('Numéro WhatsApp client')} autoComplete="off" />
      <Destination choose={state.chooseDestination} />
      <Types />
      <Field
        entry={codeParrainController}
        label={t('Code parrain')}
        placeholder={t('Code parrain')}
        autoComplete="off"
      />
      <footer className={css.ways}>
        <Button look="plain" onClick={state.close}>
          {t('Annuler')}
        </Button>
        <Button onClick={() => void state.confirm()}>{t('Confirmer')}</Button>
      </footer>
    </BottomSheet>
  );
});

const Destination = observer(({ choose }: { choose: () => Promise<void> }) => {
  const { destinationController, destination } = userPickupProvider;
  return (
    <div className={css.part}>
      <h3 id="pickup-destination">{t('Lieu de destination')}</h3>
      <button
        type="button"
        className={css.destination}
        aria-describedby="pickup-destination"
        data-chosen={destination !== undefined}
        onClick={() => void choose()}
      >
        <Search aria-hidden />
        {destinationController.text || t('Où allez-vous ?')}
      </button>
    </div>
  );
});

const Types = observer(() => {
  const { pickupList: choices, typePickup: text, setTypePickup: type } = userPickupProvider;
  return <ChoiceField entry={{ text, type }} label={t('Type de véhicule')} choices={choices.filter(Boolean)} />;
});
