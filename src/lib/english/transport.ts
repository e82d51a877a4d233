// The English of school transport and the airport shuttle.

export const transport = {
  Aéroport: 'Airport',
  'À faire': 'To do',

  // An airport ride
  'Démarrer la navette': 'Start the shuttle',
  'Terminer la navette': 'End the shuttle',
  'Votre navette vient de commencer.': 'Your shuttle ride has begun.',
  'Votre navette vient de terminer.': 'Your shuttle ride is over.',

  // A school trip
  'Heure : {time}': 'Time: {time}',
  'Aucun trajet.': 'No trip.',
  Nature: 'Kind',
  'Date & Heure': 'Date & time',
  "Nbre d'enfant.s": 'Children',
  'Je suis en route': 'I am on my way',
  Récupérer: 'Pick up',
  Destination: 'Drop off',
  'Votre client est informé': 'Your client has been told',
  'Le départ a été confirmé avec succès': 'The departure is confirmed',
  "L'arrivée a été confirmée avec succès": 'The arrival is confirmed',
  Espèces: 'Cash',
  'Enfants à bord': 'Children on board',
  'Aucun enfant.s dans le véhicule': 'No child in the vehicle',

  // What was asked of the platform
  'Rendez-vous avec {firstname}': 'Meeting with {firstname}',
  'Départ avec {firstname}': 'Departure with {firstname}',
  'Arrivée avec {firstname}': 'Arrival with {firstname}',
  'Départ du trajet scolaire': 'Start of the school trip',
  'Départ de la navette': 'Start of the shuttle',
  'Fin de la navette': 'End of the shuttle',
  'Activation du transport scolaire': 'Activation of school transport',
};
