// French to English for what the back end and its people write: a phrase book, which leaves alone what it doesn't know.
import { english } from '../../src/lib/english';
import { plain } from './places';

const PHRASES: Record<string, string> = {
  // Colours of vehicles
  Argent: 'Silver',
  Beige: 'Beige',
  Blanc: 'White',
  Blanche: 'White',
  Bleu: 'Blue',
  Bleue: 'Blue',
  'Bleu nuit': 'Midnight blue',
  Bordeaux: 'Burgundy',
  Gris: 'Grey',
  Grise: 'Grey',
  Jaune: 'Yellow',
  Marron: 'Brown',
  Noir: 'Black',
  Noire: 'Black',
  Orange: 'Orange',
  Rouge: 'Red',
  Vert: 'Green',
  Verte: 'Green',
  Violet: 'Purple',

  // What the back end answers
  'Accès refusé': 'Access denied',
  'Ce compte est bloqué': 'This account is blocked',
  'Ce compte existe déjà': 'This account already exists',
  'Ce document existe déjà': 'This document already exists',
  'Ce numéro est déjà utilisé': 'This number is already in use',
  'Ce véhicule est déjà en location': 'This vehicle is already up for rent',
  'Ce véhicule existe déjà': 'This vehicle already exists',
  'Code invalide': 'Invalid code',
  'Code expiré': 'The code has expired',
  'Document déjà validé': 'Document already approved',
  'Fichier trop volumineux': 'The file is too large',
  'Format de fichier non pris en charge': 'Unsupported file format',
  'Identifiants incorrects': 'Incorrect credentials',
  'Mot de passe incorrect': 'Incorrect password',
  'Opération effectuée avec succès': 'Operation completed successfully',
  'Photo déjà envoyée': 'Photo already sent',
  'Solde insuffisant': 'Insufficient balance',
  'Une erreur est survenue': 'An error occurred',
  'Utilisateur introuvable': 'User not found',
  'Véhicule introuvable': 'Vehicle not found',
  'Veuillez patienter': 'Please wait',
  'Veuillez réessayer': 'Please try again',
  'Veuillez réessayer plus tard': 'Please try again later',
  'Votre document est en cours de vérification': 'Your document is being checked',
  'Votre session a expiré': 'Your session has expired',

  // What passengers and drivers write about each other
  'À recommander': 'Recommended',
  Agréable: 'Pleasant',
  'Bon conducteur': 'Good driver',
  'Bonne conduite': 'Good driving',
  'Conduite prudente': 'Careful driving',
  'Je recommande': 'I recommend',
  Merci: 'Thank you',
  'Merci beaucoup': 'Thank you very much',
  'Passager agréable': 'Pleasant passenger',
  Ponctuel: 'Punctual',
  'Rien à signaler': 'Nothing to report',
  'Très bon conducteur': 'Very good driver',
  'Très bonne expérience': 'Very good experience',
  'Très ponctuel': 'Very punctual',
  'Très sympathique': 'Very friendly',
  'Trajet agréable': 'Pleasant trip',
};

const book = new Map(
  [...Object.entries(english), ...Object.entries(PHRASES)].map(([french, text]) => [plain(french), text]),
);

/** A text is translated whole or not at all: half a translation would mislead. */
export function toEnglish(text: string): string {
  const whole = book.get(plain(text));
  if (whole) return whole;
  const sentences = text.match(/[^.!?…]+[.!?…]*\s*/g) ?? [];
  const translated = sentences.map(sentence => {
    const found = book.get(plain(sentence));
    const [end] = /[.!?…]*\s*$/.exec(sentence)!;
    return found && found.replace(/[.!?…]+$/, '') + end.replace(/^\s+(?=[!?])/, '');
  });
  return translated.length > 0 && translated.every(Boolean) ? translated.join('') : text;
}
