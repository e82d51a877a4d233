// The English of the driver's figures, objectives, points and prizes.

export const rewards = {
  // The dashboard
  'Distance en Km': 'Distance in km',
  'Trajets effectués': 'Rides done',
  'CA courses': 'Ride turnover',
  'CO2 évités en Kg': 'CO2 avoided in kg',
  'Gains perçus': 'Earnings received',
  'Total bonus': 'Total bonus',
  'Veuillez sélectionner une année': 'Please select a year',
  Jan: 'Jan',
  Fév: 'Feb',
  Mar: 'Mar',
  Avr: 'Apr',
  Mai: 'May',
  Juin: 'Jun',
  Juil: 'Jul',
  Août: 'Aug',
  Sept: 'Sep',
  Oct: 'Oct',
  Nov: 'Nov',
  Déc: 'Dec',

  // Objectives, points and prizes
  'Aucune donnée disponible.': 'No data available.',
  'Votre Score': 'Your score',
  'Lots à gagner': 'Prizes to win',
  'Historique des lots': 'Prize history',
  'Aucun lot disponible.': 'No prizes available.',
  'Vos lots apparaîtront ici': 'Your prizes will appear here',

  // What was asked of the platform
  'Échange contre « {name} »': 'Exchange for "{name}"',
};
