// The answers on travel habits as sentences of the driver who gave them.
import { t } from './translation';
import type { Label } from './translation';

type Answer = 'ALWAYS' | 'DEPEND' | 'NEVER';
const sentences = {
  userType: {
    TAXIMAN: 'Je suis un taxi',
    PARTICULIER: 'Je suis un particulier',
    CONDUCTEUR: 'Je suis un conducteur de moto',
    SOCIETE: 'Je suis une société de transport',
    PASSAGER: 'Je suis un passager',
    TRICYCLE: 'Je suis un conducteur de tricycle',
  },
  enjoyMusicInCar: {
    ALWAYS: "J'écoute toujours la musique en voiture",
    DEPEND: "J'écoute parfois la musique en voiture",
    NEVER: "Je n'écoute jamais la musique en voiture",
  },
  discussInCar: {
    ALWAYS: 'Je discute toujours en voiture',
    DEPEND: 'Je discute parfois en voiture',
    NEVER: 'Je ne discute jamais en voiture',
  },
  smokeInCar: {
    ALWAYS: 'Je fume toujours en voiture',
    DEPEND: 'Je fume parfois en voiture',
    NEVER: 'Je ne fume jamais en voiture',
  },
  eatInCar: {
    ALWAYS: 'Je mange toujours en voiture',
    DEPEND: 'Je mange parfois en voiture',
    NEVER: 'Je ne mange jamais en voiture',
  },
  acceptPeopleDisabilities: {
    ALWAYS: "J'accepte toujours les personnes à mobilité réduite",
    DEPEND: "J'accepte parfois les personnes à mobilité réduite",
    NEVER: "Je n'accepte jamais les personnes à mobilité réduite",
  },
  tolerateStops: {
    ALWAYS: 'Je tolère toujours les arrêts durant le trajet',
    DEPEND: 'Je tolère parfois les arrêts durant le trajet',
    NEVER: 'Je ne tolère jamais les arrêts durant le trajet',
  },
} satisfies Record<string, Record<Answer, Label> | Record<string, Label>>;

export type Habit = keyof typeof sentences;
/** In the order in which they are shown. */
export const habits = Object.keys(sentences) as Habit[];

/** Empty for an answer that nobody knows. */
export function preferenceText(habit: Habit, answer: string | undefined): string {
  const known: Readonly<Record<string, Label>> = sentences[habit];
  const sentence = answer !== undefined && Object.hasOwn(known, answer) ? known[answer] : undefined;
  return sentence ? t(sentence) : '';
}
