// The English texts of the interface, by their French ones; each part of the app has its section.
import type { Table } from './translation';

export const english: Table = {
  // Failed requests
  'Une erreur est survenue.': 'An error occurred.',
  "Cet utilisateur n'existe pas.": 'This user does not exist.',
  'Identifiants incorrects. Veuillez réessayer.': 'Incorrect credentials. Please try again.',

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

  // Search for places
  'Lieu de destination': 'Destination',
  "Recherche d'adresse": 'Address search',
  'Tapez un lieu': 'Type a place',
  'Recherchez un lieu': 'Search for a place',
  'Entrez au moins 3 caractères pour lancer la recherche': 'Enter at least 3 characters to start the search',
  'Recherche en cours...': 'Searching...',
  'Aucun lieu trouvé': 'No place found',
  'Ouvrir dans la carte': 'Open in the map app',

  // Welcome and permissions
  'Bienvenue sur Kavindo': 'Welcome to Kavindo',
  'Ici, vous trouverez la meilleure expérience de déplacements combinant à la fois sécurité, gain de temps et confort à moindre coût.':
    'Here you will find the best way to get around: safe, fast and comfortable, at a low price.',
  Inscription: 'Sign up',
  Connexion: 'Sign in',
  'Nouvelle version': 'New version',
  "Une nouvelle version de Kavindo est disponible. La mise à jour ne prend qu'un instant.":
    'A new version of Kavindo is available. The update takes only a moment.',
  'Mettre à jour': 'Update',
  'Activez toutes les permissions': 'Turn on all permissions',
  Notifications: 'Notifications',
  "Pour vous prévenir dès qu'une course arrive.": 'So that we can tell you as soon as a ride comes in.',
  'Faites glisser le curseur vers la droite pour autoriser les notifications push':
    'Slide the switch to the right to allow push notifications',
  'Service de localisation': 'Location service',
  'Allez dans Réglages > Localisation et activez le service de localisation':
    'Go to Settings > Location and turn on the location service',
  'Ma localisation en arrière-plan': 'My location in the background',
  'Pour vous proposer les courses proches de vous.': 'So that we can offer you the rides near you.',
  'Faites glisser le curseur vers la droite puis sélectionnez "Toujours autoriser"':
    'Slide the switch to the right, then select "Always allow"',
  Microphone: 'Microphone',
  'Pour parler de vive voix avec vos passagers.': 'So that you can talk with your passengers.',
  "Faites glisser le curseur vers la droite pour autoriser l'accès au microphone":
    'Slide the switch to the right to allow access to the microphone',
  'Affichage hors-application': 'Display over other apps',
  "Faites glisser le curseur vers la droite puis autorisez l'affichage par dessus d'autres applications":
    'Slide the switch to the right, then allow display over other apps',
  'Optimisation de la batterie': 'Battery optimisation',
  "Faites glisser le curseur vers la droite puis dans la liste des applications, désactivez l'optimisation pour Kavindo":
    'Slide the switch to the right, then turn off the optimisation for Kavindo in the list of apps',
  "Cette fonctionnalité n'est pas disponible sur votre appareil": 'This feature is not available on your device',
  'Vous avez refusé cette autorisation. Pour la donner : ouvrez les réglages du téléphone, puis Applications, Kavindo (ou votre navigateur) et Autorisations. Revenez ensuite ici.':
    'You have refused this permission. To give it, open the phone settings, then Apps, Kavindo (or your browser) and Permissions. Then come back here.',
  "J'ai compris": 'Got it',
  'Utilisation de votre localisation': 'Use of your location',
  "Kavindo collecte des données de localisation tout le temps, y compris lorsque l'application est fermée ou non utilisée, pour améliorer nos services et fournir une meilleure expérience utilisateur.":
    'Kavindo collects location data at all times, even when the app is closed or not in use, to improve our services and give you a better experience.',
  Refuser: 'Refuse',
  Accepter: 'Accept',
  'Contacter le support': 'Contact support',
  'Comment ça marche ?': 'How does it work?',

  // Signing in
  Aide: 'Help',
  'Mot de passe': 'Password',
  'Afficher le mot de passe': 'Show the password',
  'Masquer le mot de passe': 'Hide the password',
  'Mot de passe oublié ?': 'Forgot your password?',
  'Nouveau sur Kavindo ? ': 'New to Kavindo? ',
  "S'inscrire": 'Sign up',
  'Se connecter par empreinte digitale': 'Sign in by fingerprint',
  'Veuillez patienter...': 'Please wait...',
  'Veuillez remplir tous les champs.': 'Please fill in all fields.',
  'Le mot de passe doit contenir au minimum 8 caractères.': 'The password must have at least 8 characters.',
  'Fonctionnalité non disponible sur votre téléphone': 'This feature is not available on your phone',
  "Échec de l'authentification !": 'Authentication failed!',
  'Une erreur est survenue. Veuillez réessayer !': 'An error occurred. Please try again!',

  // No network
  'Connexion internet non disponible...': 'No internet connection...',
  Réessayez: 'Try again',
};
