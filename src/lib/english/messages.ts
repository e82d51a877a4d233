// The English of the inbox, notifications, conversations and calls.

export const messages = {
  // The inbox
  'Boîte de réception': 'Inbox',
  'Tout supprimer': 'Delete all',
  Messages: 'Messages',
  Archiver: 'Put away',
  'Non lu': 'Unread',
  '{count} non lus': '{count} unread',
  'Aucune notification.': 'No notifications.',
  'Aucune discussion.': 'No conversations.',
  'Voulez-vous supprimer toutes les notifications et messages ?': 'Delete all notifications and messages?',

  // Conversations
  Message: 'Message',
  'Envoyer ma position': 'Send my position',
  'Envoyez votre position actuelle?': 'Send your current position?',
  "En cours d'envoi": 'Being sent',
  Lu: 'Read',
  Envoyé: 'Sent',

  // Calls
  'Appel entrant...': 'Incoming call...',
  'Appel sortant...': 'Calling...',
  Décrocher: 'Answer',
  Raccrocher: 'Hang up',
  'Couper le micro': 'Mute',
  'Haut-parleur': 'Loudspeaker',
  'Autorisez le microphone dans les réglages de votre téléphone.':
    "Please allow the microphone in your phone's settings.",

  // The warning before each conversation
  'Aidez-nous à mieux vous protéger': 'Help us to protect you better',
  'Protégez-vous en respectant les règles décrites ci-dessous :': 'Protect yourself by following the rules below:',
  'Ne pas envoyer votre numéro de téléphone dans la discussion': 'Do not send your phone number in the conversation',
  'Payez votre trajet uniquement sur notre appli et nulle part ailleurs':
    'Pay for your trip only in our app and nowhere else',
  "N'ouvrez jamais des liens envoyés par les conducteurs pour tranférer de l'argent":
    'Never open links that drivers send you to transfer money',
  "Payez uniquement la réservation de votre covoiturage ou autopartage dans l'application pour garantir le suivi et la sécurisation de votre expérience":
    'Pay for your carpool or rental reservation only in the app, so that it can be followed and secured',
  'NB : Le non respect de ces conditions implique definitivement la suppression de votre compte':
    'NB: If you do not follow these rules, your account is deleted for good',
  "C'est compris": 'Understood',

  // What notifications offer
  'Voir la vidéo': 'Watch the video',
  'Agrandir la photo': 'Enlarge the photo',
  '🌍🤝 Unissons nos routes, partageons nos voyages ! 🚗💨': '🌍🤝 Let us join our roads and share our journeys! 🚗💨',
  'Voir la navette Trivano': 'See the Trivano shuttle',
  'Voir la navette aéroport': 'See the airport shuttle',
  'Voir course': 'See the ride',

  // Renting vehicles
  "Demande d'autopartage": 'Rental request',
  'réagissez maintenant !': 'answer now!',
  '{name} demande à réserver votre auto/moto.': '{name} would like to rent your vehicle.',
  'Période :': 'Period:',
  'Heure de début :': 'Start time:',
  'Heure de fin :': 'End time:',
  'Coût :': 'Cost:',
  'Périmètre :': 'Area:',
  'Marque/Modèle :': 'Make/model:',
  'Après avoir consulté son profil,': 'Once you have looked at their profile,',
  'validez ou refusez rapidement sa demande.': 'accept or refuse the request soon.',
  'Voir le profil': 'See the profile',
  'Soumettez une offre': 'Make an offer',
  'Demande acceptée.': 'Request accepted.',
  'Demande acceptée : {price} FCFA/jour.': 'Request accepted: {price} FCFA a day.',
  'Demande rejetée.': 'Request refused.',
  'Vous avez déjà répondu à cette demande.': 'You have already answered this request.',
  'Veuillez soumettre une offre supérieur à {cost}.': 'Please make an offer above {cost}.',
  'En attente de paiement': 'Waiting for payment',
  '{name} a accepté votre demande. Merci de procéder au paiement pour valider':
    '{name} has accepted your request. Please pay to confirm',
  Payer: 'Pay',
  'Bonne nouvelle !\n\n{passager} a bien confirmé le paiement de sa location.\n\nVoici les informations nécessaires :\n\nRéservation effectuée : {reservation}\nDate de début : {dateDebut}\nDate de fin : {dateFin}\nMarque : {marque}\nModèle : {model}\nImmatriculation : {immatriculation}\nTel de {passager} : {contact}\nPrix : {cout}\n\nPensez à laisser un avis sur son profil à la fin de la location.':
    'Good news!\n\n{passager} has paid for the rental.\n\nHere is what you need to know:\n\nReservation: {reservation}\nStart: {dateDebut}\nEnd: {dateFin}\nMake: {marque}\nModel: {model}\nNumber plate: {immatriculation}\nPhone of {passager}: {contact}\nPrice: {cout}\n\nRemember to leave a review on their profile when the rental ends.',
  "{passager}, \nConfirmation du paiement d'autopartage. Voici les informations nécessaires :\n\nRéservation effectuée : {reservation}\nDate de début : {dateDebut}\nDate de fin : {dateFin}\nMarque : {marque}\nModèle : {model}\nImmatriculation : {immatriculation}\nTel de {proprietaire} : {contact}\n\nPensez à laisser un avis sur son profil à la fin de la location.":
    '{passager}, \nYour rental is paid. Here is what you need to know:\n\nReservation: {reservation}\nStart: {dateDebut}\nEnd: {dateFin}\nMake: {marque}\nModel: {model}\nNumber plate: {immatriculation}\nPhone of {proprietaire}: {contact}\n\nRemember to leave a review on their profile when the rental ends.',
  'Discuter avec {name}': 'Write to {name}',
  'Voir la location': 'See the rental',
  'Veuillez compléter les informations suivantes pour continuer :':
    'Please complete the following information to continue:',
  Compléter: 'Complete',

  // The driver's papers, and publishing trips
  '{username}, \n Votre photo de profil a bien été validée par notre équipe du pôle vérification.':
    '{username}, \n Your profile photo has been accepted by our verification team.',
  'Bravo {username}! \nVotre pièce d’identité a bien été validée. Votre profil contribue à renforcer le lien de confiance entre les membres de la KCommunauté.':
    'Well done {username}! \nYour identity document has been accepted. Your profile helps the members of the KCommunity to trust each other.',
  'Bravo {username}. \nVotre permis de conduire a bien été validé. Votre profil contribue clairement à renforcer la relation de confiance entre les membres de la KCommunauté.':
    'Well done {username}. \nYour driving licence has been accepted. Your profile clearly helps the members of the KCommunity to trust each other.',
  '{username}. \n\nLes informations relatives à votre Auto/Moto ont bien été enregistrées sur votre profil. Vous contribuez à renforcer solidement les liens de confiance entre membres de la KCommunauté.':
    '{username}. \n\nThe details of your vehicle have been saved in your profile. You help the members of the KCommunity to trust each other.',
  '{username}, \n\nVotre adresse email a été confirmé avec succès. Vous contribuez à renforcer solidement les liens de confiance entre membres de la KCommunauté.':
    '{username}, \n\nYour email address has been confirmed. You help the members of the KCommunity to trust each other.',
  "Bravo {username}\n\n👍🤝Vos informations sont validées ! Postez vos annonces de covoiturage dès maintenant sur Kavindo.\n\n🚗💨 Partagez vos trajets, l'itinéraire, la date et les places disponibles.\n\n🌍💰 Faites une différence en réduisant les coûts de transport et en préservant l'environnement. ":
    'Well done {username}\n\n👍🤝Your details are accepted! Publish your carpool trips on Kavindo from now on.\n\n🚗💨 Share your trips: the route, the date and the free seats.\n\n🌍💰 Make a difference: lower the cost of travelling and protect the environment. ',
  'Assistance disponible ': 'Help is available ',
  'Merci et bon covoiturage avec Kavindo ! 🚀': 'Thank you, and enjoy carpooling with Kavindo! 🚀',
  'Voir véhicule.s': 'See vehicles',
  'Suppression des notifications et messages': 'Deletion of notifications and messages',
};
