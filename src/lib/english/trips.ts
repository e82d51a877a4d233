// The English of carpool trips.

export const trips = {
  Vérifié: 'Verified',
  sièges: 'seats',
  Climatisé: 'Air-conditioned',
  'Non climatisé': 'No air conditioning',
};
