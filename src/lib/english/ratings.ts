// The English of ratings and of the tickets at the support.

export const ratings = {
  // Stars
  'Votre note': 'Your rating',
  '{value} sur 5': '{value} out of 5',

  // Reviews after a trip or a rental
  Notification: 'Notification',
  "Comment s'est passé le trajet ?": 'How was the trip?',
  "Comment s'est passé votre location ?": 'How was your rental?',
  'Évaluez votre expérience globale avec les passagers.\nVotre avis est très important pour la KCommunauté.':
    'Rate your overall experience with the passengers.\nYour review matters a lot to the KCommunity.',
  'Votre avis est très important pour la KCommunauté': 'Your review matters a lot to the KCommunity',
  'Évaluez votre trajet avec {nomConducteur}': 'Rate your trip with {nomConducteur}',
  'Évaluez votre trajet': 'Rate your trip',
  'Évaluez votre location avec {agenceName}': 'Rate your rental from {agenceName}',
  'Évaluez votre location': 'Rate your rental',
  Avis: 'Review',
  'Votre avis': 'Your review',
  'Avis sur agence': 'Review of the agency',
  Partager: 'Share',
  'Veuillez donner votre avis.': 'Please write your review.',
  'Veuillez attribuer une note.': 'Please choose a rating.',
  'Avis déjà posté.': 'Review already posted.',
  'Avis pris en compte': 'Review recorded',
  'Votre avis a été  pris en compte': 'Your review has been recorded',

  // Tickets at the support
  'Mes plaintes': 'My complaints',
  'Aucune plainte !': 'No complaints!',
  'Détails de ma plainte': 'My complaint',
  'Aucun détail.': 'No details.',
  'Taper un message': 'Write a message',
  'Ouvrir ticket': 'Open the ticket again',
  'Le ticket a été réouvert avec succès.': 'The ticket is open again.',
  'Erreur lors de la réouverture du ticket.': 'The ticket could not be opened again.',
  "Erreur lors de l'envoi de la réponse.": 'Your answer could not be sent.',
  'Votre demande au support': 'Your request to the support',
  'Réouverture du ticket': 'Reopening of the ticket',
  'Votre message au support': 'Your message to the support',
};
