// How people travel: the questions about it, their answers, and the sentences that these become.
import { t } from './translation';
import type { Label } from './translation';

interface Answer {
  /** What the driver taps to give it; none where the question is not for such people. */
  label?: Label;
  /** As whoever gave it says it. */
  sentence?: Label;
}
interface Question {
  text: Label;
  answers: Readonly<Record<string, Answer>>;
}

const habit = (text: Label, always: Label, depends: Label, never: Label): Question => ({
  text,
  answers: {
    ALWAYS: { label: 'Oui, toujours', sentence: always },
    DEPEND: { label: "Selon l'envie", sentence: depends },
    NEVER: { label: 'Non, jamais', sentence: never },
  },
});

/** In the order in which they are asked. */
const all = {
  userType: {
    text: 'Vous êtes : ',
    answers: {
      PARTICULIER: { label: 'Conducteur voiture', sentence: 'Je suis un particulier' },
      CONDUCTEUR: { label: 'Conducteur moto', sentence: 'Je suis un conducteur de moto' },
      TRICYCLE: { label: 'Conducteur tricycle', sentence: 'Je suis un conducteur de tricycle' },
      TAXIMAN: { label: 'Taxi professionnel', sentence: 'Je suis un taxi' },
      SOCIETE: { sentence: 'Je suis une société de transport' },
      PASSAGER: { sentence: 'Je suis un passager' },
    },
  },
  genre: {
    text: 'Vous êtes : ',
    answers: {
      M: { label: 'Un homme' },
      F: { label: 'Une femme' },
      O: { label: 'Autre' },
    },
  },
  enjoyMusicInCar: habit(
    'Écoutez-vous de la musique en voiture ? ',
    "J'écoute toujours la musique en voiture",
    "J'écoute parfois la musique en voiture",
    "Je n'écoute jamais la musique en voiture",
  ),
  discussInCar: habit(
    'Vous aimez discuter en voiture ?',
    'Je discute toujours en voiture',
    'Je discute parfois en voiture',
    'Je ne discute jamais en voiture',
  ),
  smokeInCar: habit(
    'Peut-on fumer en votre présence ?',
    'Je fume toujours en voiture',
    'Je fume parfois en voiture',
    'Je ne fume jamais en voiture',
  ),
  eatInCar: habit(
    'Mangez-vous en voiture ?',
    'Je mange toujours en voiture',
    'Je mange parfois en voiture',
    'Je ne mange jamais en voiture',
  ),
  acceptPeopleDisabilities: habit(
    'Acceptez-vous les personnes à mobilité réduite ?',
    "J'accepte toujours les personnes à mobilité réduite",
    "J'accepte parfois les personnes à mobilité réduite",
    "Je n'accepte jamais les personnes à mobilité réduite",
  ),
  tolerateStops: habit(
    'Tolérez-vous des arrêts durant le trajet ?',
    'Je tolère toujours les arrêts durant le trajet',
    'Je tolère parfois les arrêts durant le trajet',
    'Je ne tolère jamais les arrêts durant le trajet',
  ),
} satisfies Record<string, Question>;

export type Asked = keyof typeof all;
export const questions: Readonly<Record<Asked, Question>> = all;
export const steps = Object.keys(questions) as Asked[];

/** What is told of somebody; their gender is not. */
export type Habit = Exclude<Asked, 'genre'>;
/** In the order in which they are shown. */
export const habits = steps.filter((step): step is Habit => step !== 'genre');

/** None for an answer that nobody knows. */
export const findAnswer = (asked: Asked, answer = ''): Answer | undefined => {
  const { answers } = questions[asked];
  return Object.hasOwn(answers, answer) ? answers[answer] : undefined;
};

/** Empty for an answer that nobody knows. */
export function preferenceText(habit: Habit, answer: string | undefined): string {
  const sentence = findAnswer(habit, answer)?.sentence;
  return sentence ? t(sentence) : '';
}
