// The English of ratings and of the tickets at the support.

export const ratings = {
  // Stars
  'Votre note': 'Your rating',
  '{value} sur 5': '{value} out of 5',
};
