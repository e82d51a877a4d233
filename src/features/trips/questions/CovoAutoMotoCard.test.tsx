import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { AutoMoto } from '../../../records/account';
import { CovoAutoMotoCard } from './CovoAutoMotoCard';

const texts = (auto: object) =>
  renderToStaticMarkup(<CovoAutoMotoCard auto={AutoMoto.fromJson(auto)} />)
    .split(/<[^>]*>/)
    .filter(Boolean);

test('a card promises of a vehicle only what is known of it', () => {
  const known = { autoMotoName: 'Toyota', autoMotoModel: 'Corolla', autoMotoImmatriculation: 'BT 4821 RB' };
  expect(texts({ ...known, autoMotoVerified: true, aClimatisation: true, nombreSieges: 4 })).toEqual([
    'Vérifié',
    'Toyota',
    'Corolla',
    '4 sièges',
    'BT 4821 RB',
    'Climatisé',
  ]);
  expect(texts({ picture: '' })).toEqual(['0 sièges', 'Non climatisé']);
});
