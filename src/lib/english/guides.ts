// The English of the picture guides.

export const guides = {
  'Comment ça marche': 'How it works',
  "Comment s'inscrire": 'How to sign up',
  'Comment compléter ses informations': 'How to complete your details',
  'Comment configurer mon application': 'How to set up the app',
  'Comment accepter une course': 'How to accept a ride',
  'Comment faire une course Vokalo-Pickup': 'How to do a Vokalo-Pickup ride',
  'Comment faire une course navette': 'How to do a shuttle ride',
  'Comment recharger mon portefeuille': 'How to top up my wallet',
  'Comment parrainer un proche': 'How to refer a friend',
  'Comment poster un trajet de covoiturage': 'How to publish a carpool trip',
  'Comment mettre en location': 'How to put a vehicle up for rent',
  "Cette image n'a pas pu être chargée. Vérifiez votre connexion.":
    'This picture could not be loaded. Check your connection.',
};
