// The English of ratings, support tickets, travel preferences and public profiles.

export const people = {
  // Travel habits
  'Vous êtes : ': 'You are: ',
  'Conducteur voiture': 'A car driver',
  'Conducteur moto': 'A motorcycle rider',
  'Conducteur tricycle': 'A tricycle driver',
  'Taxi professionnel': 'A professional taxi',
  'Un homme': 'A man',
  'Une femme': 'A woman',
  Autre: 'Other',
  'Écoutez-vous de la musique en voiture ? ': 'Do you listen to music in the car? ',
  'Vous aimez discuter en voiture ?': 'Do you like to chat in the car?',
  'Peut-on fumer en votre présence ?': 'May people smoke in your presence?',
  'Mangez-vous en voiture ?': 'Do you eat in the car?',
  'Acceptez-vous les personnes à mobilité réduite ?': 'Do you take people with reduced mobility?',
  'Tolérez-vous des arrêts durant le trajet ?': 'Are stops on the way fine with you?',
  'Oui, toujours': 'Yes, always',
  "Selon l'envie": 'It depends',
  'Non, jamais': 'No, never',
  'Retourner au menu principal': 'Back to the main menu',
  'Préférences mis à jour avec succès': 'Your preferences have been updated',
  'Une erreur est survenue lors de la mise à jour des préférences.': 'Your preferences could not be updated.',
  'Aucune préférence': 'No preferences',
  'Définissez vos préférences pour personnaliser votre expérience':
    'Say how you travel, so that others know whom they travel with',
  'Ajouter des préférences': 'Add your preferences',
};
