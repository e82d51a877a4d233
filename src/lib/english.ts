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
};
