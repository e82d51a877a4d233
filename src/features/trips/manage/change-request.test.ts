import { expect, it } from 'vitest';
import { Travel, TravelUpdateRequest } from '../../../records/trip';
import { buildRequest, withDays } from './change-request';

const [cotonou, ganhi, parakou, market] = ['Cotonou', 'Ganhi', 'Parakou', 'Marché'].map(nom => ({ nom }));
const published = {
  id: 7,
  lieuDepart: cotonou,
  pointDeRencontre: ganhi,
  lieuArrivee: parakou,
  pointDeDescentePrevu: market,
  lieuDepartRetour: market,
  dateHeureDepart: '2026-03-10T08:00:00.000',
  dateHeureArrive: '2026-03-10T13:00:00.000',
  periode: ['2026-03-10T08:00:00.000', '2026-03-12T08:00:00.000'],
  periodeRetour: ['2026-03-11T18:00:00.000'],
  periodeArrivee: ['2026-03-10T08:00:00.000'],
  commission: 100,
  tva: 18,
  prix: 950,
  prixPublie: 700,
  isVip: true,
};
const sent = (typeTrajet: string, natureTrajet: string, changes: Partial<typeof published> = {}) => {
  const trip = (more = {}) => Travel.fromJson({ ...published, typeTrajet, natureTrajet, ...more });
  return TravelUpdateRequest.toJson(buildRequest(withDays(trip(), trip(changes)), 3, 'MOTO'));
};

it('changes a one-way trip without its kind, and keeps its way back as it was', () => {
  const { periodeArrivee, dateHeureDepart } = published;
  expect(sent('PONCTUEL', 'ALLERSIMPLE')).toMatchObject({
    idTrajet: 7,
    idConducteur: 3,
    typeTrajet: null,
    natureTrajet: null,
    isVip: null,
    prix: 0,
    prixPublie: 700,
    commission: 0,
    tva: 0,
    arrondi: 0,
    moyenTransport: 'MOTO',
    estAnnuel: false,
    lieuDepartRetour: market,
    periodeArrivee,
    dateHeureDepart,
  });
});

it('lets every arrival of a regular return trip follow its departure by the time on the road', () => {
  expect(sent('REGULIER', 'ALLERRETOUR')).toMatchObject({
    periode: published.periode,
    periodeArrivee: ['2026-03-10T13:00:00.000', '2026-03-12T13:00:00.000'],
    periodeArriveeRetour: ['2026-03-11T23:00:00.000'],
    lieuDepartRetour: parakou,
    pointDeRencontreRetour: market,
    pointDeDescentePrevuRetour: ganhi,
    lieuArriveeRetour: cotonou,
  });
});

it('moves only the day of a regular trip that was changed: passengers count on the others', () => {
  const dateHeureDepart = '2026-03-13T09:30:00.000';
  const changes = { dateHeureDepart, dateHeureArrive: '2026-03-13T15:00:00.000' };
  expect(sent('REGULIER', 'ALLERRETOUR', changes)).toMatchObject({
    dateHeureDepart,
    periode: [dateHeureDepart, '2026-03-12T08:00:00.000'],
    periodeArrivee: ['2026-03-13T15:00:00.000', '2026-03-12T13:30:00.000'],
    periodeRetour: published.periodeRetour,
    periodeArriveeRetour: ['2026-03-11T23:30:00.000'],
  });
});
