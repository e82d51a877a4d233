// The English of the wallet: top-ups, withdrawals, transfers and referrals.

export const wallet = {
  // The wallet
  Solde: 'Balance',
  Retirer: 'Withdraw',
  'Aucune transaction': 'No transactions',
  'Aller à la fin': 'Go to the end',
  'Revenir au début': 'Back to the top',
  Payé: 'Paid',
  'En attente': 'Waiting',
  Échec: 'Failed',

  Félicitations: 'Congratulations',
  'Retour au menu principal': 'Back to the main menu',

  // Topping it up
  Recharge: 'Top-up',
  '(*) 1.2% de frais de transaction ont été ajoutés au montant.':
    '(*) A transaction fee of 1.2% has been added to the amount.',
  '(*) 5% de frais de transaction ont été ajoutés au montant.':
    '(*) A transaction fee of 5% has been added to the amount.',
  'Échec de la transaction.': 'The transaction has failed.',
  'Confirmer le numéro': 'Confirm the number',
  'Entrez votre numéro de téléphone': 'Enter your phone number',
  'Votre portefeuille a été rechargé de {amount} FCFA.': 'Your wallet has been topped up with {amount} FCFA.',

  // By card
  'Paiement par carte': 'Card payment',
  'Payer {amount} FCFA': 'Pay {amount} FCFA',
  'Transaction non effectuée': 'The transaction was not carried out',
  'Une erreur est survenue lors de la création de la requête': 'An error occurred while the request was being made',
  'Paiement en cours de vérification. Si votre carte a été débitée, votre portefeuille sera crédité. Ne payez pas une deuxième fois.':
    'The payment is being checked. If your card was charged, your wallet will be credited. Do not pay a second time.',

  // The checkout
  'Paiement Sécurisé': 'Secure payment',
  'Préparation de votre paiement...': 'Preparing your payment...',
  'Veuillez patienter': 'Please wait',
  'Veuillez patienter quelques instants avant la confirmation du paiement.':
    'Please wait a moment for the payment to be confirmed.',
  'Ouvrir dans le navigateur': 'Open in the browser',
  'Retour au portefeuille': 'Back to the wallet',

  // Having money paid out
  'Montant à retirer': 'Amount to withdraw',
  'Montant minimum : {minimum} FCFA': 'Minimum amount: {minimum} FCFA',
  'Veuillez entrer un montant supérieur ou égal au montant minimum.':
    'Please enter an amount that is at least the minimum amount.',
  'Veuillez maintenir un solde minimum de {rest} sur votre portefeuille.':
    'Please keep a minimum balance of {rest} in your wallet.',
  'Nous avons bien reçu votre demande de retrait. Vous pouvez vous attendre à recevoir une réponse dans un bref délai':
    'We have received your withdrawal request. You can expect an answer shortly',

  // Transfers
  Inconnu: 'Unknown',
  'En cours': 'In progress',
  Annulé: 'Cancelled',
  Hier: 'Yesterday',
  Remboursement: 'Refund',
  'Veuillez réessayer': 'Please try again',
  'Aucun remboursement': 'No refunds',
  "Aucun remboursement n'a été trouvé pour cette date": 'No refund was found for this date',

  // Referrals
  Inscriptions: 'Sign-ups',
  Validés: 'Validated',
  Gains: 'Earnings',
  'Non validés': 'Not validated',
  'Partagez votre code': 'Share your code',
  'Pensez à votre première course': 'Think of your first ride',
  'Partagez votre code de parrainage aux amie.s Conducteur/Passager et recevez ces gains après le premier trajet.':
    'Share your referral code with friends, drivers or passengers, and receive these rewards after their first trip.',
  'Effectuez votre premier trajet sur Kavindo pour afficher votre code de parrainage':
    'Make your first trip with Kavindo to see your referral code',
  'Vous gagnez': 'You earn',
  'de recharge': 'in your wallet',
  'Le membre parrainé gagne': 'The referred member earns',
  'de recharge aussi': 'in their wallet, too',
  'Copier le code': 'Copy the code',
  Partagez: 'Share',
  "Filleuls n'ayant pas effectué de courses": 'Referred members without a ride',
  Relancer: 'Remind',
  Membre: 'Member',
  'Mon code de parrainage Kavindo': 'My Kavindo referral code',
  'Code de parrainage copié !': 'Referral code copied!',
  'Texte copié. Collez-le dans un message.': 'Text copied. Paste it into a message.',
  'Salut !': 'Hi!',
  "🚖 Connais-tu Kavindo ? C'est l'app parfaite pour réaliser des courses en taxi et gagner gros chaque mois ! 💰":
    '🚖 Do you know Kavindo? It is the perfect app to drive taxi rides and earn well every month! 💰',
  '*Utilise mon code*': '*Use my code*',
  'Installe Kavindo': 'Install Kavindo',
  'Rejoins-nous pour une mobilité plus intelligente avec Kavindo ! 🚀🌍':
    'Join us for smarter mobility with Kavindo! 🚀🌍',

  // What was asked of the platform
  'Demande de recharge de {amount} FCFA': 'Request for a top-up of {amount} FCFA',
  'Demande de retrait de {amount} FCFA': 'Request for a withdrawal of {amount} FCFA',
};
