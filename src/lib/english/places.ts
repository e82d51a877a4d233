// The English of the search for places.

export const places = {
  'Lieu de destination': 'Destination',
  "Recherche d'adresse": 'Address search',
  'Tapez un lieu': 'Type a place',
  'Recherchez un lieu': 'Search for a place',
  'Entrez au moins 3 caractères pour lancer la recherche': 'Enter at least 3 characters to start the search',
  'Recherche en cours...': 'Searching...',
  'Aucun lieu trouvé': 'No place found',
  'Ouvrir dans la carte': 'Open in the map app',
};
