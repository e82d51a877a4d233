// The English of ratings, support tickets, travel preferences and public profiles.

export const people = {
  // Stars
  'Votre note': 'Your rating',
  '{value} sur 5': '{value} out of 5',
};
