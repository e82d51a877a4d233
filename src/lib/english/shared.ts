// The English of what more than one subject says.

export const shared = {
  // What was asked of the platform
  "{thing} : c'est fait.": '{thing}: done.',
  "{thing} : c'est fait, mais sans vos derniers changements.": '{thing}: done, but without your latest changes.',
  '{thing} : {reason}': '{thing}: {reason}',
  "{thing} : c'est peut-être déjà fait. Vérifiez avant de recommencer.":
    '{thing}: it may be done already. Please check before you try again.',
  "ce n'est pas fait. Veuillez recommencer.": 'it was not done. Please try again.',
  "La plateforme n'a pas répondu la dernière fois : c'est peut-être déjà fait. Recommencer quand même ?":
    'The platform did not reply last time: it may be done already. Try again all the same?',
  "La plateforme a eu une panne la dernière fois : c'est peut-être déjà fait. Recommencer quand même ?":
    'The platform had a fault last time: it may be done already. Try again all the same?',
  '« Oui » envoie : {thing}.': '“Yes” sends: {thing}.',

  // Failed requests
  'Une erreur est survenue.': 'An error occurred.',
  'Une erreur est survenue. Veuillez réessayer.': 'An error occurred. Please try again.',
  Réessayez: 'Try again',
  "Cet utilisateur n'existe pas.": 'This user does not exist.',
  'Identifiants incorrects. Veuillez réessayer.': 'Incorrect credentials. Please try again.',

  // Buttons and headings
  Informations: 'Information',
  Continuer: 'Continue',
  'Prix journalier': 'Price of a day',
  'Modification en cours...': 'Saving your change...',
  Actualiser: 'Refresh',
  'Ma position': 'My position',
  'Veuillez activer les services de localisation.': "Please switch on your phone's location.",
  Valider: 'Confirm',
  'Ouvrir la facture': 'Open the invoice',
  Couleur: 'Colour',
  Climatisation: 'Air conditioning',
  Modifier: 'Change',
  siège: 'seat',
  sièges: 'seats',

  // Days and places
  "Aujourd'hui": 'Today',
  Demain: 'Tomorrow',
  'Activez la localisation de votre téléphone.': "Switch on your phone's location.",

  // Phone numbers and their countries
  'Numéro de téléphone': 'Phone number',
  'Choisir votre indicatif': 'Choose your dialling code',
  'Rechercher...': 'Search...',
  'Veuillez rajouter 01 devant le numéro de téléphone': 'Please add 01 in front of the phone number',

  // Dates, buttons and the search radius
  Précédent: 'Previous',
  Suivant: 'Next',
  'Sélectionner une date': 'Select a date',
  Jour: 'Day',
  Mois: 'Month',
  Année: 'Year',
  Annuler: 'Cancel',
  Confirmer: 'Confirm',
  Fermer: 'Close',
  Ouvrir: 'Open',
  'Réduire le rayon': 'Reduce the radius',
  'Agrandir le rayon': 'Extend the radius',
  'Vous avez atteint la limite maximale': 'You have reached the upper limit',
  'Le rayon minimal autorisé est de {minimum} Km': 'The smallest radius allowed is {minimum} Km',

  // The map
  Carte: 'Map',
  'Vers le nord': 'Face north',
  "La carte n'a pas pu être chargée.": 'The map could not be loaded.',
  "Cet écran n'a pas pu être chargé. Vérifiez votre connexion.":
    'This screen could not be loaded. Check your connection.',
  "Cet écran s'ouvrira avec la nouvelle version de Kavindo, dès que vous serez libre à l'accueil.":
    'This screen will open with the new version of Kavindo, as soon as you are free on the home screen.',
  Préférences: 'Preferences',
  Identité: 'Identity',
  Véhicule: 'Vehicle',
  Documents: 'Documents',
  Retrait: 'Withdrawal',

  // Other people
  Chat: 'Chat',
  'Appel direct': 'Phone call',
  'Appel gratuit': 'Free call',
  'Informations manquantes': 'Missing information',
  "• Détails sur l'identité": '• Identity details',
  "• Pièce d'identité": '• Identity document',
  '• Choix des préférences': '• Travel preferences',

  // No network
  'Connexion internet non disponible...': 'No internet connection...',

  // What reaches the driver outside the screens
  'Touchez l’écran pour activer la sonnerie': 'Touch the screen to turn the ringing on',
  'Attente payante': 'Paid waiting',
};
