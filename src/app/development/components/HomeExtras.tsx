// What stands on the idle home screen and opens over it.
import { useState } from 'react';
import { ActivationCards } from '../../../features/home/ActivationCards';
import { FeedbackButton } from '../../../features/home/FeedbackButton';
import { PickupSheet } from '../../../features/home/PickupSheet';
import { TrafficAlerts } from '../../../features/home/TrafficAlerts';
import { Button } from '../../../ui/fields/Button';
import { SupportSheet } from '../../../ui/pages/SupportSheet';

export function HomeExtras() {
  const [shown, show] = useState<'pickup' | 'alerts' | 'support'>();
  const close = () => show(undefined);
  return (
    <>
      <ActivationCards openSupport={() => show('support')} />
      <Button look="plain" onClick={() => show('pickup')}>
        Vokalo
      </Button>
      <Button look="plain" onClick={() => show('alerts')}>
        Alertes
      </Button>
      <div style={{ marginTop: 120 }}>
        <FeedbackButton />
      </div>
      {shown === 'pickup' && <PickupSheet onClose={close} />}
      {shown === 'alerts' && <TrafficAlerts onClose={close} />}
      {shown === 'support' && <SupportSheet onClose={close} />}
    </>
  );
}
