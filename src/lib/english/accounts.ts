// The English of signing up and in, permissions, passwords and what the app says about itself.

export const accounts = {
  // Welcome and permissions
  'Bienvenue sur Kavindo': 'Welcome to Kavindo',
  'Ici, vous trouverez la meilleure expérience de déplacements combinant à la fois sécurité, gain de temps et confort à moindre coût.':
    'Here you will find the best way to get around: safe, fast and comfortable, at a low price.',
  Inscription: 'Sign up',
  Connexion: 'Sign in',
  'Nouvelle version': 'New version',
  "Une nouvelle version de Kavindo est disponible. La mise à jour ne prend qu'un instant.":
    'A new version of Kavindo is available. The update takes only a moment.',
  'Mettre à jour': 'Update',
  'Activez toutes les permissions': 'Turn on all permissions',
  Notifications: 'Notifications',
  'Faites glisser le curseur vers la droite pour autoriser les notifications push':
    'Slide the switch to the right to allow push notifications',
  'Service de localisation': 'Location service',
  'Allez dans Réglages > Localisation et activez le service de localisation':
    'Go to Settings > Location and turn on the location service',
  'Ma localisation en arrière-plan': 'My location in the background',
  'Faites glisser le curseur vers la droite puis sélectionnez "Toujours autoriser"':
    'Slide the switch to the right, then select "Always allow"',
  Microphone: 'Microphone',
  "Faites glisser le curseur vers la droite pour autoriser l'accès au microphone":
    'Slide the switch to the right to allow access to the microphone',
  'Affichage hors-application': 'Display over other apps',
  "Faites glisser le curseur vers la droite puis autorisez l'affichage par dessus d'autres applications":
    'Slide the switch to the right, then allow display over other apps',
  'Optimisation de la batterie': 'Battery optimisation',
  "Faites glisser le curseur vers la droite puis dans la liste des applications, désactivez l'optimisation pour Kavindo":
    'Slide the switch to the right, then turn off the optimisation for Kavindo in the list of apps',
  "Cette fonctionnalité n'est pas disponible sur votre appareil": 'This feature is not available on your device',
  "Ici, Kavindo ne peut pas vous annoncer de courses. Ouvrez-le dans Chrome : touchez ⋮ ou ••• en haut de l'écran, puis « Ouvrir dans Chrome » ou « Ouvrir dans le navigateur ». Ou tapez cette adresse dans Chrome : {address}":
    'Here, Kavindo cannot tell you of rides. Open it in Chrome: tap ⋮ or ••• at the top of the screen, then “Open in Chrome” or “Open in browser”. Or type this address in Chrome: {address}',
  "Vous avez refusé cette autorisation. Pour la donner : cliquez sur l'icône à gauche de l'adresse de cette page, puis autorisez-la.":
    'You have refused this permission. To give it: click the icon to the left of this page’s address, and allow it there.',
  'La localisation est refusée ou désactivée. Activez-la dans Réglages > Localisation. Ouvrez ensuite Réglages > Applications, Kavindo (ou votre navigateur) et Autorisations. Puis revenez ici.':
    'Location is refused or switched off. Switch it on in Settings > Location. Then open Settings > Apps, Kavindo (or your browser) and Permissions, and come back here.',
  'Vous avez refusé cette autorisation. Pour la donner : ouvrez les réglages du téléphone, puis Applications, Kavindo (ou votre navigateur) et Autorisations. Revenez ensuite ici.':
    'You have refused this permission. To give it, open the phone settings, then Apps, Kavindo (or your browser) and Permissions. Then come back here.',
  'En navigation privée, les notifications sont impossibles : ouvrez Kavindo dans un onglet normal.':
    'In a private tab, notifications are not possible: open Kavindo in a normal one.',
  'Votre téléphone bloque peut-être cet affichage. Pour le permettre : ouvrez Réglages > Applications > Kavindo, touchez ⋮ en haut à droite, puis « Autoriser les paramètres restreints », et revenez ici. Sans cela, une notification urgente vous annonce chaque course.':
    'Your phone may be blocking this display. To allow it, open Settings > Apps > Kavindo, tap ⋮ at the top right, then “Allow restricted settings”, and come back here. Without it, an urgent notification tells you of each ride.',
  "J'ai compris": 'Got it',
  'Continuer sans': 'Go on without',
  'Utilisation de votre localisation': 'Use of your location',
  "Kavindo collecte des données de localisation tout le temps, y compris lorsque l'application est fermée ou non utilisée, pour améliorer nos services et fournir une meilleure expérience utilisateur.":
    'Kavindo collects location data at all times, even when the app is closed or not in use, to improve our services and give you a better experience.',
  Refuser: 'Refuse',
  Accepter: 'Accept',
  'Contacter le support': 'Contact support',
  'Comment ça marche ?': 'How does it work?',

  // Signing in
  Aide: 'Help',
  'Mot de passe': 'Password',
  'Afficher le mot de passe': 'Show the password',
  'Masquer le mot de passe': 'Hide the password',
  'Mot de passe oublié ?': 'Forgot your password?',
  'Nouveau sur Kavindo ? ': 'New to Kavindo? ',
  "S'inscrire": 'Sign up',
  'Se connecter par empreinte digitale': 'Sign in by fingerprint',
  'Veuillez patienter...': 'Please wait...',
  'Veuillez remplir tous les champs.': 'Please fill in all fields.',
  'Le mot de passe doit contenir au minimum 8 caractères.': 'The password must have at least 8 characters.',
  'Fonctionnalité non disponible sur votre téléphone': 'This feature is not available on your phone',
  "Échec de l'authentification !": 'Authentication failed!',
  'Une erreur est survenue. Veuillez réessayer !': 'An error occurred. Please try again!',

  // Signing up
  Retour: 'Back',
  Sécurité: 'Security',
  'Vous avez un compte ? ': 'Do you have an account? ',
  'Connectez-vous': 'Sign in',
  Nom: 'Last name',
  Prénom: 'First name',
  'Entrez votre nom': 'Enter your last name',
  'Entrez votre prénom': 'Enter your first name',
  'Entrez votre email': 'Enter your e-mail',
  'Veuillez entrer votre numéro de téléphone': 'Please enter your phone number',
  'Vérification en cours...': 'Checking...',
  'Ce numéro de téléphone est déjà utilisé.': 'This phone number is already in use.',
  'Une erreur est survenue lors de la vérification de votre numéro de téléphone.':
    'An error occurred while checking your phone number.',
  'Veuillez entrer votre nom': 'Please enter your last name',
  'Veuillez entrer votre prénom': 'Please enter your first name',
  'Veuillez entrer votre email': 'Please enter your e-mail',
  'Veuillez entrer une adresse email valide.': 'Please enter a valid e-mail address.',
  "Vérification de l'email en cours...": 'Checking your e-mail...',
  'Cette adresse email est déjà utilisée.': 'This e-mail address is already in use.',
  'Une erreur est survenue lors de la vérification de votre email.': 'An error occurred while checking your e-mail.',
  'Veuillez entrer un mot de passe': 'Please enter a password',
  'Le mot de passe ne respecte pas les critères requis': 'The password does not meet the requirements',
  'Veuillez confirmer le mot de passe': 'Please confirm the password',
  'Les mots de passe ne sont pas identiques': 'The passwords are not the same',
  "Conditions générales d'utilisation": 'Terms of use',
  "J'accepte les conditions d'utilisation": 'I accept the terms of use',

  // What a password must have
  'une lettre': 'a letter',
  'Un caractère spécial / chiffre': 'A special character / digit',
  '{_numberOfCharacters} caractères au minimum': 'At least {_numberOfCharacters} characters',
  'Au moins 8 caractères': 'At least 8 characters',
  'Au moins une majuscule': 'At least one capital letter',
  'Au moins une minuscule': 'At least one small letter',
  'Au moins un chiffre': 'At least one digit',
  'Au moins un caractère spécial': 'At least one special character',
  'Les mots de passe correspondent': 'The passwords match',
  Respecté: 'Met',
  'Non respecté': 'Not met',

  // A forgotten or a new password
  'Mot de passe oublié': 'Forgotten password',
  'Ne vous inquiétez pas ! Ça arrive. Veuillez entrer votre numéro de téléphone.':
    'Do not worry! It happens. Please enter your phone number.',
  'Veuillez saisir votre numéro': 'Please enter your number',
  'Choisissez une méthode': 'Choose a method',
  'Comment souhaitez-vous recevoir votre code de vérification ?':
    'How would you like to receive your verification code?',
  'Recevoir un code via WhatsApp': 'Receive a code on WhatsApp',
  'Recevoir un code par SMS': 'Receive a code by SMS',
  Vérification: 'Verification',
  'Un code a été envoyé par {mode}': 'A code has been sent by {mode}',
  'Entrez le code de vérification': 'Enter the verification code',
  'Chiffre {number}': 'Digit {number}',
  'Code expire dans: {time}': 'Code expires in: {time}',
  'Renvoyer le code': 'Send a new code',
  'Nouveau mot de passe': 'New password',
  'Créez un nouveau mot de passe sécurisé': 'Create a new, secure password',
  'Confirmer le mot de passe': 'Confirm the password',
  'Le mot de passe doit contenir:': 'The password must contain:',
  'Veuillez entrer un mot de passe valide': 'Please enter a valid password',
  'Mot de passe réinitialisé avec succès': 'Your password has been reset',
  'Sécurisez votre compte': 'Secure your account',
  'Choisissez un mot de passe fort': 'Choose a strong password',
  'Veuillez remplir tous les champs et respecter les critères': 'Please fill in all fields and meet the requirements',
  'Les deux mots de passe ne sont pas identiques.': 'The two passwords are not the same.',
  'Votre mot de passe a bien été changé.': 'Your password has been changed.',

  // About the app, and the end of an account
  'Nos vidéos': 'Our videos',
  "Noter l'appli": 'Rate the app',
  "Conditions d'utilisation": 'Terms of use',
  'C.G.U': 'Terms of use',
  'Supprimer mon compte': 'Delete my account',
  'Suppression de compte': 'Account deletion',
  'Cette action est irréversible. Voulez-vous vraiment supprimer votre compte ?':
    'This cannot be undone. Do you really want to delete your account?',
  OUI: 'YES',
  NON: 'NO',
  'Suppression du compte en cours ...': 'Deleting the account ...',
  'Votre compte a été supprimé.': 'Your account has been deleted.',

  // What was asked of the platform
  'Compte du {tel}': 'Account of {tel}',
  'Envoi du code': 'Sending the code',
};
