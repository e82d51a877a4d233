import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { Page } from '../../flow/page';
import { simulatePhone } from '../../phone/simulated';
import { LocationAuto, LocationReservation } from '../../records/rental';
import { Frame } from '../../ui/pages/Frame';
import { DemandeLocationItem } from './DemandeLocationItem';

simulatePhone();

test('the owner reads on which days the client comes and goes, also when that is just after midnight in Benin', () => {
  const dates = { dateDepart: '2026-03-12T23:00:00.000Z', dateRetour: '2026-03-14T17:00:00.000Z' };
  const bookings = [LocationReservation.fromJson({ id: 1, etat: 'attente', ...dates })];
  const card = <DemandeLocationItem vehicle={LocationAuto.fromJson({ id: 1 })} bookings={bookings} />;
  const page = new Page('VehiculesDemandes', {});
  const shown = renderToStaticMarkup(<Frame value={{ page, overlay: null }}>{card}</Frame>);
  expect(shown).toContain('13/03/2026 - 14/03/2026');
});
