// The English of ride offers.

export const offers = {
  '⚠️ Course acceptée = engagement ferme\n❌ Annulation sans justification = suspension':
    '⚠️ Ride accepted = firm commitment\n❌ Cancelling without a reason = suspension',
  Décliner: 'Decline',
  "Retour à l'accueil": 'Back to home',
  'Réseau perdu : nous vérifions si la course est à vous.': 'No network: we are checking whether the ride is yours.',
  'Demande de course acceptée': 'Ride request accepted',
  'Demande de course rejetée': 'Ride request declined',
  Coût: 'Cost',
  Paiement: 'Payment',
  'En espèces': 'Cash',
  Planifiée: 'Planned',
  'Départ immédiat': 'Leaves now',
  à: 'at',
  'HLP (Distance ramassage)': 'HLP (Pickup distance)',
  BONUS: 'BONUS',
  'Distance HLP': 'HLP distance',
  'Incitation HLP': 'HLP incentive',
  'Identité vérifiée': 'Identity verified',

  // What was asked of the platform
  'Acceptation de la course': 'Acceptance of the ride',
  'Refus de la course': 'Refusal of the ride',
};
