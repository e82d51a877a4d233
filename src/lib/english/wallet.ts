// The English of the wallet: top-ups, withdrawals, transfers and referrals.

export const wallet = {
  // The wallet
  Actualiser: 'Refresh',
  Solde: 'Balance',
  Retirer: 'Withdraw',
  'Aucune transaction': 'No transactions',
  'Une erreur est survenue. Veuillez réessayer.': 'An error occurred. Please try again.',
  'Aller à la fin': 'Go to the end',
  'Revenir au début': 'Back to the top',
  Payé: 'Paid',
  'En attente': 'Waiting',
  Échec: 'Failed',

  'Pas de réponse. Vérifiez votre portefeuille avant de recommencer.':
    'No answer. Check your wallet before you try again.',
  Félicitations: 'Congratulations',
  'Retour au menu principal': 'Back to the main menu',

  // Topping it up
  Recharge: 'Top-up',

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
  'Aucun remboursement': 'No refunds',
  "Aucun remboursement n'a été trouvé pour cette date": 'No refund was found for this date',
};
