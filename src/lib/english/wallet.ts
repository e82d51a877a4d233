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

  // Topping it up
  Recharge: 'Top-up',
};
