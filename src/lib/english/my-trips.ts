// The English of the carpool trips that a driver has published.

export const myTrips = {
  // By day
  'Mes alertes': 'My alerts',
  'Mes trajets': 'My trips',
  Alerte: 'Alert',
  Supprimer: 'Delete',
  'Aucun trajet pour cette date': 'No trip on this date',
  'Aucun trajet correspondant à cette date': 'There is no trip on this date',
  'Votre alerte est supprimée avec succès': 'Your alert has been deleted',
  'Une erreur est survenue lors de la suppression.': 'An error occurred during the deletion.',

  // One trip
  'Partager le trajet': 'Share the trip',
  Complet: 'Full',
  'Total prix par passager': 'Total price per passenger',
  'Profitez de {taux} % de réduction sur ce trajet': 'Enjoy {taux} % off this trip',
  'Total à payer': 'Total to pay',
  'Trajet annulé': 'Trip cancelled',
  'Trajet déjà effectué': 'This trip is over',
  'Annuler le trajet': 'Cancel the trip',
  'Poser une question': 'Ask a question',
  'Voulez-vous compléter les informations pour continuer :': 'Would you like to complete the information to continue:',
  Commentaire: 'Comment',
  Femmes: 'Women',
  Automatique: 'Automatic',
  'Sur demande': 'On request',
  'Détour possible': 'Detour possible',
  Direct: 'Direct',
  vues: 'views',
  'Non-climatisé': 'No air conditioning',

  // Who comes along
  'Demandes en attente': 'Pending requests',
  'Demande validée': 'Request accepted',
  Rejeter: 'Decline',
  Passagers: 'Passengers',
  'place(s)': 'seat(s)',
  'Voir tous les passagers': 'See all passengers',
  'Aucun passager': 'No passenger',
  "Ce trajet n'a pas encore de passagers": 'This trip has no passengers yet',

  // Withdrawing
  'Suppression du trajet': 'Deleting the trip',
  'Voulez-vous vraiment supprimer ce trajet ?': 'Do you really want to delete this trip?',
  'Raison de la suppression': 'Reason for the deletion',
  'Expliquez les raisons de la suppression': 'Explain why you delete it',
  'Annulation du trajet': 'Cancelling the trip',
  'Voulez-vous vraiment annuler ce trajet ?': 'Do you really want to cancel this trip?',
  "Raison de l'annulation": 'Reason for the cancellation',
  "Expliquez les raisons de l'annulation": 'Explain why you cancel it',
  'Veuillez expliquez les raisons': 'Please explain the reasons',

  // Changing
  'Modification du trajet': 'Changing the trip',
  "Un passager a réservé entre-temps : le trajet n'est pas supprimé.":
    'A passenger has booked in the meantime: the trip is not deleted.',
  'Un passager a réservé entre-temps : ce trajet ne peut plus être modifié.':
    'A passenger has booked in the meantime: this trip can no longer be changed.',
  'Modifier le trajet': 'Change the trip',
  'Votre trajet a été modifié avec succès': 'Your trip has been changed',
  "Une erreur est survenue lors de la récupération des coordonnées de l'itinéraire":
    'An error occurred while the road was being looked for',

  // On the map
  Escale: 'Stop',
  'Informations du trajet': 'About the trip',
  'Date de départ': 'Departure date',
  "Heure d'arrivée estimée": 'Estimated arrival time',
  Capacité: 'Capacity',
  'personne.s': 'person(s)',
  Transport: 'Transport',
  'Bagages autorisés': 'Luggage allowed',
  'Prix par siège': 'Price per seat',
  Distance: 'Distance',
  Durée: 'Duration',
  Détails: 'Details',
  h: 'h',
  min: 'min',

  // Told to others
  Société: 'Company',
  Particulier: 'Private driver',
  '{owner} vous emmène !': '{owner} takes you along!',
  'Le {dateDepart} à {heureDepart}': 'On {dateDepart} at {heureDepart}',
  '{price} FCFA par passager': '{price} FCFA per passenger',
  'Réservez votre place :': 'Book your seat:',

  // What was asked of the platform
  'Réponse au passager': 'Answer to the passenger',
  "Suppression de l'alerte": 'Deletion of the alert',
};
