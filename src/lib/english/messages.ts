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
};
