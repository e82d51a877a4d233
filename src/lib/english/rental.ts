// The English of renting vehicles out.

export const rental = {
  Véhicules: 'Vehicles',
  Demandes: 'Requests',
  'Aucune demande.': 'No request.',

  // A vehicle
  'Mettre en location': 'Offer for rent',
  "Retirer l'annonce": 'Withdraw the offer',
  'Annonce en attente.': 'The offer is being checked.',
  'Votre auto/moto a été retiré avec succès.': 'Your vehicle is no longer for rent.',
  'Compléter les informations': 'Complete the information',
  'Modifier les informations': 'Change the information',
  'Votre auto/moto a été ajouté avec succès.': 'Your vehicle has been added.',
  'Votre auto/moto a été modifié avec succès.': 'Your vehicle has been changed.',

  // Its offer
  "Compagnie d'assurance": 'Insurance company',
  'Avec ou sans chauffeur': 'With or without a driver',
  'Avec chauffeur': 'With a driver',
  'Sans chauffeur': 'Without a driver',
  Boîte: 'Gearbox',
  AUTOMATIQUE: 'AUTOMATIC',
  MANUELLE: 'MANUAL',
  'Prix dans': 'Price in',
  'Prix hors': 'Price outside',
  'Le prix doit être supérieur à 0.': 'The price must be above 0.',
  'Veuillez remplir tous les champs obligatoires.': 'Please fill in all required fields.',
  'Votre demande est transmise avec succès.': 'Your request has been sent.',

  // A request
  'Prix hors ville': 'Price out of town',
  'Définissez le prix journalier pour les locations hors ville': 'Set the price of a day for rentals out of town',
  'Entrez le prix': 'Enter the price',
  'Veuillez entrer un prix': 'Please enter a price',
  'Veuillez entrer un nombre valide': 'Please enter a valid number',

  // A reservation
  'Aucune location trouvée.': 'No rental found.',
  'Prix total': 'Total price',
  'Détails du véhicule': 'Vehicle details',
  'Photo {number}': 'Photo {number}',
  'Véhicule climatisé': 'Vehicle with air conditioning',
  'Véhicule non climatisé': 'Vehicle without air conditioning',
  'Véhicule assuré par': 'Vehicle insured by',
  'Fourni avec chauffeur': 'Comes with a driver',
  'Non fourni avec chauffeur': 'Comes without a driver',
  'Boîte automatique': 'Automatic gearbox',
  'Boîte manuelle': 'Manual gearbox',
  'Emplacement du véhicule': 'Where the vehicle is',
  'Afficher la carte': 'Show the map',
  'Masquer la carte': 'Hide the map',
  'Agrandir la carte': 'Zoom in',
  'Réduire la carte': 'Zoom out',
  'Coût de location': 'Cost of the rental',

  // Its cancellation
  'Voulez-vous vraiment annuler votre réservation ? Les frais de réservation ne sont pas remboursés !':
    'Do you really want to cancel your reservation? The booking fee is not refunded!',
  Annulation: 'Cancellation',
  'Expliquez les raisons': 'Explain the reasons',
  "Vous devez expliquer les raisons de l'annulation.": 'You have to explain the reasons for the cancellation.',
  'Annulation en cours...': 'Cancelling...',
  'Réservation annulée avec succès.': 'The reservation has been cancelled.',

  // What was asked of the platform
  'Nouveau véhicule {vehicle}': 'New vehicle {vehicle}',
  'Modification du véhicule {vehicle}': 'Change of the vehicle {vehicle}',
  'Mise en location de votre véhicule': 'Offer of your vehicle for rent',
  "Retrait de l'annonce": 'Withdrawal of the offer',
  'Annulation de la réservation': 'Cancellation of the reservation',
  'Réponse à la demande de location': 'Answer to the rental request',
};
