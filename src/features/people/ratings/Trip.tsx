// Which carpool trip the driver is asked about.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { dateText, momentIn, textIn } from './notice';
import type { Notice } from './notice';

export const Trip = observer(({ data }: { data: Notice }) => {
  const [departPlace, arriveePlace] = [textIn(data.depart), textIn(data.arrivee)];
  const [departDate, arriveeDate] = [momentIn(data.heureDepart), momentIn(data.heureArrivee)];
  if (!departPlace && !arriveePlace && !departDate) return null;
  return (
    <TravelCardItem
      label={departDate ? dateText(departDate) : t('Covoiturage')}
      {...{ departPlace, arriveePlace, departDate, arriveeDate }}
    />
  );
});
