// Questions with two answers: how passengers book, whether the driver makes a detour, and whether only women travel along.
import { Check, CircleCheck, CircleSlash2, ClockAlert, Users, Venus } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { getPrice } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import { whereIs } from './ExactPlace';
import css from './OptionQuestion.module.css';
import { Next, QuestionFrame } from './QuestionFrame';
import { tick } from './tick';
import type { QuestionProps } from './Wizard';

interface Option<T> {
  value: T;
  icon: LucideIcon;
  title: string;
  text: string;
}
interface Props<T> extends QuestionProps {
  title: string;
  text: string;
  options: Option<T>[];
  chosen: T | undefined;
  onChoose: (value: T) => void;
  /** Takes the answer with the way on. Where it was taken with the tap, the way on is closed until there is one. */
  onNext?: (value: T) => void;
}

const OptionQuestion = observer(function OptionQuestion<T extends string | boolean>(props: Props<T>) {
  const { wizard, title, text, options, chosen, onChoose, onNext } = props;
  const next = () => {
    if (chosen === undefined) return wizard.displaySnack(t('Veuillez préciser ce détail.'));
    if (onNext) {
      tick();
      onNext(chosen);
    }
    wizard.goToNext();
  };
  return (
    <QuestionFrame title={title} text={text} foot={<Next disabled={!onNext && chosen === undefined} onClick={next} />}>
      <div className={css.options} role="radiogroup" aria-label={title}>
        {options.map(({ value, icon, title, text }) => {
          const Icon = value === chosen ? Check : icon;
          const choose = () => {
            tick();
            onChoose(value);
          };
          return (
            <button key={title} type="button" role="radio" aria-checked={value === chosen} onClick={choose}>
              <Icon aria-hidden />
              <span>
                <b>{title}</b>
                {text}
              </span>
            </button>
          );
        })}
      </div>
    </QuestionFrame>
  );
});

export const ReservationModeWidget = observer(({ wizard }: QuestionProps) => (
  <OptionQuestion
    wizard={wizard}
    title={t('Mode de réservation')}
    text={t('Les passagers peuvent-ils réserver directement ?')}
    options={[
      {
        value: 'AUTO',
        icon: CircleCheck,
        title: t('Oui, avec plaisir'),
        text: t('Les passagers réservent sans attendre de confirmation'),
      },
      {
        value: 'MANUEL',
        icon: ClockAlert,
        title: t('Non, je validerai'),
        text: t('Vous répondrez à chaque demande manuellement'),
      },
    ]}
    chosen={wizard.trip.travel.modeReservation}
    onChoose={modeReservation => wizard.trip.answer({ modeReservation })}
  />
));

export const TakePassengerDetourWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, answer } = wizard.trip;
  const [chosen, choose] = useState(travel.detour);
  const [from, to] = [whereIs(travel.lieuDepart), whereIs(travel.lieuArrivee)];
  return (
    <OptionQuestion
      wizard={wizard}
      title={t('Accepter un détour')}
      text={t('Acceptez-vous de faire un détour pour prendre un passager ? Il paie {price} de plus.', {
        price: from && to ? getPrice(from, to) : '500f',
      })}
      options={[
        {
          value: true,
          icon: CircleCheck,
          title: t("Bien sûr, j'accepte volontiers !"),
          text: t('Vous pourrez prendre des passagers sur votre route'),
        },
        {
          value: false,
          icon: CircleSlash2,
          title: t('Non, je préfère éviter les détours'),
          text: t('Votre trajet ne sera pas modifié'),
        },
      ]}
      chosen={chosen}
      onChoose={choose}
      onNext={detour => answer({ detour })}
    />
  );
});

export const WomenOnlyWidget = observer(({ wizard }: QuestionProps) => {
  const { travel, answer } = wizard.trip;
  const [chosen, choose] = useState(travel.womenOnly);
  return (
    <OptionQuestion
      wizard={wizard}
      title={t('Préférence de genre')}
      text={t('Préférez-vous des femmes uniquement ?')}
      options={[
        { value: true, icon: Venus, title: t('Oui, je préfère.'), text: t('Uniquement des femmes seront acceptées') },
        {
          value: false,
          icon: Users,
          title: t('Tous les sexes sont les bienvenus.'),
          text: t('Aucune restriction de genre'),
        },
      ]}
      chosen={chosen}
      onChoose={choose}
      onNext={womenOnly => answer({ womenOnly })}
    />
  );
});
