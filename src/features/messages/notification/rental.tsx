// Renting vehicles out and renting them: requests, their answers, and the confirmations of a payment.
import { observer } from 'mobx-react-lite';
import { useEffect, type ReactNode } from 'react';
import type { Found } from '../../../data/documents/database';
import type { AppNotification } from '../../../data/documents/queries';
import { contact } from '../../../tasks/conversation';
import { sayingPlainly } from '../../../flow/errors';
import { nav } from '../../../flow/navigator';
import { openProfile } from '../../../tasks/public-profile';
import { t } from '../../../lib/translation';
import type { Label } from '../../../lib/translation';
import { Button, ButtonRow } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { Spinner } from '../../../ui/pages/Spinner';
import { _ConfirmationState } from './Confirmation.state';
import { LinkedText } from './LinkedText';
import css from './NotificationItem.module.css';
import { _RentalRequestState } from './RentalRequest.state';
import { PlatformBubble, textOf } from './PlatformBubble';

interface Props {
  message: Found<AppNotification>;
}

/** One line each, by what it is and the key of its value. */
const Facts = observer(({ message, rows }: Props & { rows: readonly (readonly [Label, string])[] }) => (
  <dl className={css.facts}>
    {rows.map(([name, key]) => (
      <div key={key}>
        <dt>{t(name)}</dt>
        <dd>{textOf(message, key)}</dd>
      </div>
    ))}
  </dl>
));
const times = [
  ['Période :', 'periode'],
  ['Heure de début :', 'heureDebut'],
  ['Heure de fin :', 'heureFin'],
] as const;

interface Asked extends Props {
  state: _RentalRequestState;
  /** Out of town the driver may name a price. */
  isOut: boolean;
}

const Answer = observer(({ state, isOut }: Asked) => (
  <>
    {isOut && (
      <Field
        entry={state.offer}
        label={t('Soumettez une offre')}
        placeholder={t('Soumettez une offre')}
        inputMode="decimal"
        autoComplete="off"
      />
    )}
    <ButtonRow>
      <Button onClick={() => void (isOut ? state.acceptAtOffer() : state.accept())}>
        {isOut ? t('Valider') : t('Accepter')}
      </Button>
      <Button look="danger" onClick={() => void state.refuse()}>
        {t('Refuser')}
      </Button>
    </ButtonRow>
  </>
));

const request = (isOut: boolean) =>
  observer(({ message }: Props) => {
    const page = usePage();
    const state = useOwnState(_RentalRequestState, page, message);
    useEffect(() => {
      void state.look();
      return state.follow();
    }, [state]);
    const client = Number(textOf(message, 'idClient'));
    const failed = sayingPlainly(t('Une erreur est survenue'));
    const hasCost = !isOut || state.cost !== 0;
    return (
      <PlatformBubble at={message.date}>
        <h2 className={css.title}>{t("Demande d'autopartage")}</h2>
        {textOf(message, 'conducteur')}, <b>{t('réagissez maintenant !')}</b>
        {'\n\n'}
        {t('{name} demande à réserver votre auto/moto.', { name: textOf(message, 'passager') })}
        <Facts
          message={message}
          rows={[
            ...times,
            ...(hasCost ? ([['Coût :', 'cout']] as const) : []),
            ['Périmètre :', isOut ? 'ville' : 'perimetre'],
            ['Marque/Modèle :', 'marque'],
          ]}
        />
        {t('Après avoir consulté son profil,')} <b>{t('validez ou refusez rapidement sa demande.')}</b>
        <div className={css.offered}>
          <Button look="outline" wide onClick={() => void openProfile(page, client, true, failed)}>
            {t('Voir le profil')}
          </Button>
          {state.isOpen && !state.isLooking && <Answer message={message} state={state} isOut={isOut} />}
          {state.isOpen && state.isLooking && (
            <div className={css.coming}>
              <Spinner size={20} />
            </div>
          )}
        </div>
      </PlatformBubble>
    );
  });

const Accepted = observer(({ message }: Props) => {
  const state = useOwnState(_RentalRequestState, usePage(), message);
  useEffect(() => state.follow(), [state]);
  return (
    <PlatformBubble at={message.date}>
      <h2 className={css.title}>{t('En attente de paiement')}</h2>
      {textOf(message, 'passager')}, <b>{t('réagissez maintenant !')}</b>
      {'\n\n'}
      {t('{name} a accepté votre demande. Merci de procéder au paiement pour valider', {
        name: textOf(message, 'conducteur'),
      })}
      <Facts message={message} rows={[...times, ['Coût :', 'cout'], ['Marque/Modèle :', 'marque']]} />
      {state.isOpen && (
        <Button wide onClick={() => void nav.push('Wallet')}>
          {t('Payer')}
        </Button>
      )}
    </PlatformBubble>
  );
});

interface Confirmed extends Props {
  text: string;
  /** The keys under which the other party's name and id stand. */
  other: readonly [name: string, id: string];
  children?: ReactNode;
}

const Confirmation = observer(({ message, text, other: [name, id], children }: Confirmed) => {
  const page = usePage();
  const state = useOwnState(_ConfirmationState, page, Number(textOf(message, id)));
  const write = () =>
    contact(page, Number(textOf(message, id)), {
      message: t('Veuillez compléter les informations suivantes pour continuer :'),
      yes: t('Compléter'),
      no: t('Fermer'),
    });
  return (
    <>
      <PlatformBubble at={message.date}>
        <LinkedText text={text} />
      </PlatformBubble>
      <div className={css.more}>
        {state.isReachable && (
          <Button wide onClick={() => void write()}>
            {t('Discuter avec {name}', { name: textOf(message, name) })}
          </Button>
        )}
        {children}
      </div>
    </>
  );
});

/** The values that both confirmations name. */
const rented = (message: AppNotification) => ({
  passager: textOf(message, 'passager'),
  reservation: textOf(message, 'reservation'),
  dateDebut: textOf(message, 'dateDebut'),
  dateFin: textOf(message, 'dateFin'),
  marque: textOf(message, 'marque'),
  model: textOf(message, 'model'),
  immatriculation: textOf(message, 'immatriculation'),
});

const OwnerConfirmation = observer(({ message }: Props) => (
  <Confirmation
    message={message}
    other={['passager', 'idClient']}
    text={t(
      'Bonne nouvelle !\n\n{passager} a bien confirmé le paiement de sa location.\n\nVoici les informations nécessaires :\n\nRéservation effectuée : {reservation}\nDate de début : {dateDebut}\nDate de fin : {dateFin}\nMarque : {marque}\nModèle : {model}\nImmatriculation : {immatriculation}\nTel de {passager} : {contact}\nPrix : {cout}\n\nPensez à laisser un avis sur son profil à la fin de la location.',
      { ...rented(message), contact: textOf(message, 'contactPassager'), cout: textOf(message, 'cout') },
    )}
  />
));

const ClientConfirmation = observer(({ message }: Props) => (
  <Confirmation
    message={message}
    other={['proprietaire', 'idConducteur']}
    text={t(
      "{passager}, \nConfirmation du paiement d'autopartage. Voici les informations nécessaires :\n\nRéservation effectuée : {reservation}\nDate de début : {dateDebut}\nDate de fin : {dateFin}\nMarque : {marque}\nModèle : {model}\nImmatriculation : {immatriculation}\nTel de {proprietaire} : {contact}\n\nPensez à laisser un avis sur son profil à la fin de la location.",
      {
        ...rented(message),
        proprietaire: textOf(message, 'proprietaire'),
        contact: textOf(message, 'contactProprietaire'),
      },
    )}
  >
    <Button wide onClick={() => void nav.push('HistoriquesLocation')}>
      {t('Voir la location')}
    </Button>
  </Confirmation>
));

export const rental = {
  carsharing_request_to_conducteur: request(false),
  carsharing_request_to_conducteur_when_hors_ville: request(true),
  carsharing_request_accepted: Accepted,
  carsharing_confirmation_conducteur: OwnerConfirmation,
  carsharing_confirmation_passager: ClientConfirmation,
};
