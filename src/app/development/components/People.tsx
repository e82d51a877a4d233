// Somebody whom the driver meets, with the ways to reach them.
import { Person } from '../../../ui/cards/Person';

const ayaba = { id: 2, firstname: 'Ayaba', lastname: 'Houngbédji', rating: 4, userValidated: true };

export const People = () => (
  <div>
    <Person person={ayaba} picture={undefined} />
    <Person person={{ id: 3, firstname: 'Sèna' }} picture={undefined} />
  </div>
);
