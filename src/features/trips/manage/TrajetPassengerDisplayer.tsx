// Everybody who comes along on a carpool trip.
import { Users } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { TitledCard } from '../../../ui/cards/TitledCard';
import { CardsPage } from '../../../ui/pages/CardsPage';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Empty } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { PersonRow } from './PersonRow';

export default observer(({ page }: ScreenProps<'TrajetPassengerDisplayer'>) => {
  const { passagers, people } = page.needs;
  return (
    <ConnectionGuard>
      <CardsPage title={t('Passagers')}>
        {passagers.length > 0 ? (
          <TitledCard icon={Users} title={t('Passagers')} count={passagers.length}>
            {passagers.map(({ id, idClient = 0, nbrPlaceReserve }) => (
              <PersonRow key={id} somebody={people.get(idClient)} seats={nbrPlaceReserve} />
            ))}
          </TitledCard>
        ) : (
          <Empty title={t('Aucun passager')} text={t("Ce trajet n'a pas encore de passagers")} />
        )}
      </CardsPage>
    </ConnectionGuard>
  );
});
