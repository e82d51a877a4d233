// Which carpool trip the driver is asked about.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { TravelCardItem } from '../../../ui/cards/TravelCardItem';
import { dateText, momentIn, textIn } from './notice';
import type { Notice } from './notice';

export const Trip = observer(({ data }: { data: Notice }) => {
  const departDate = momentIn(data.heureDepart);
  return (
    <TravelCardItem
      label={departDate ? dateText(departDate) : t('Covoiturage')}
      hasLongNames
      departPlace={textIn(data.depart)}
      arriveePlace={textIn(data.arrivee)}
      departDate={departDate}
      arriveeDate={momentIn(data.heureArrivee)}
    />
  );
});
