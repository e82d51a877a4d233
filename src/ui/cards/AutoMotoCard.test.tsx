import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { AutoMoto } from '../../records/account';
import { Frame } from '../pages/Frame';
import { AutoMotoCard } from './AutoMotoCard';

simulatePhone();
const page = new Page('ProfilPage', {});

/** What stands on a card beside the vehicle's own words. */
function shown(auto: object): string[] {
  const card = <AutoMotoCard auto={AutoMoto.fromJson(auto)} choose={() => {}} withdrawn={() => {}} />;
  return renderToStaticMarkup(<Frame value={{ page, overlay: null }}>{card}</Frame>)
    .split(/<[^>]*>/)
    .filter(text => text.trim() && text !== 'Non climatisé' && text !== 'Modifier le véhicule');
}

const verified = { autoMotoVerified: true, autoMotoPictureCode: 'a' };
const prices = ['Prix journalier', '15000 F CFA'];

test.each([
  [{}, []],
  [{ isVTC: true }, ['VTC']],
  [{ autoMotoVerified: true }, ['Disponible']],
  [{ ...verified, isVTC: true }, ['VTC', 'Disponible', 'Mettre en location']],
  [verified, ['Disponible', 'Mettre en location', 'Choisir le véhicule']],
  [
    { ...verified, location: { isVisible: true, prixJournalier: 15000 } },
    ['En location', ...prices, 'Retirer l&#x27;annonce', 'Choisir le véhicule'],
  ],
  [
    { location: { isVisible: false, prixJournalier: 15000, prixJournalierHorsVille: 20000.5, lieu: 'Cotonou' } },
    [...prices, 'Hors Cotonou', '20000.5 F CFA', 'Cotonou', 'Annonce en attente.'],
  ],
  [{ ...verified, isVTC: true, location: { prixJournalier: 15000 } }, ['VTC', ...prices]],
  [{ location: {} }, ['Prix journalier', '– F CFA']],
])('%j shows %j', (auto, texts) => {
  expect(shown(auto)).toEqual(texts);
});
