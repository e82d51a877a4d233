// What the platform tells of the driver's papers and of publishing trips.
import { observer } from 'mobx-react-lite';
import type { AppNotification } from '../../../data/documents/queries';
import { repository } from '../../../data/repository';
import { nav } from '../../../flow/navigator';
import { profileProvider } from '../../../holders/ProfileProvider';
import { t } from '../../../lib/translation';
import { openTelegram } from '../../../services/contact';
import { ForeignHtml } from '../../../ui/cards/ForeignHtml';
import { Button } from '../../../ui/fields/Button';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import css from './NotificationItem.module.css';
import { PlatformBubble, textOf } from './PlatformBubble';

interface Props {
  message: AppNotification;
}

const told = (text: (username: string) => string) =>
  observer(({ message }: Props) => (
    <PlatformBubble at={message.date}>{text(textOf(message, 'username'))}</PlatformBubble>
  ));

const StartPublishing = observer(({ message }: Props) => (
  <PlatformBubble at={message.date}>
    {t(
      "Bravo {username}\n\n👍🤝Vos informations sont validées ! Postez vos annonces de covoiturage dès maintenant sur Kavindo.\n\n🚗💨 Partagez vos trajets, l'itinéraire, la date et les places disponibles.\n\n🌍💰 Faites une différence en réduisant les coûts de transport et en préservant l'environnement. ",
      { username: textOf(message, 'username') },
    )}
    <div className={css.offered}>
      <Button look="danger" wide onClick={openTelegram}>
        {t('Assistance disponible ')}
      </Button>
    </div>
    <p className={css.thanks}>{t('Merci et bon covoiturage avec Kavindo ! 🚀')}</p>
  </PlatformBubble>
));

/** The profile shows its owner's side. */
async function openVehicles(): Promise<void> {
  await repository.setCurrentAccount();
  await profileProvider.refresh();
  void nav.push('ProfilPage');
}

const RentalReminder = observer(({ message: { date, text } }: Props) => (
  <>
    <PlatformBubble at={date}>{text}</PlatformBubble>
    <div className={css.more}>
      <GlowingCommandButton onClick={() => void openVehicles()}>{t('Voir véhicule.s')}</GlowingCommandButton>
    </div>
  </>
));

const Refused = observer(({ message: { date, text = '' } }: Props) => (
  <PlatformBubble at={date}>
    <ForeignHtml html={text} />
  </PlatformBubble>
));

export const account = {
  image_profil_validated: told(username =>
    t('{username}, \n Votre photo de profil a bien été validée par notre équipe du pôle vérification.', { username }),
  ),
  cni_validated: told(username =>
    t(
      'Bravo {username}! \nVotre pièce d’identité a bien été validée. Votre profil contribue à renforcer le lien de confiance entre les membres de la KCommunauté.',
      { username },
    ),
  ),
  permis_validated: told(username =>
    t(
      'Bravo {username}. \nVotre permis de conduire a bien été validé. Votre profil contribue clairement à renforcer la relation de confiance entre les membres de la KCommunauté.',
      { username },
    ),
  ),
  auto_validated: told(username =>
    t(
      '{username}. \n\nLes informations relatives à votre Auto/Moto ont bien été enregistrées sur votre profil. Vous contribuez à renforcer solidement les liens de confiance entre membres de la KCommunauté.',
      { username },
    ),
  ),
  email_validated: told(username =>
    t(
      '{username}, \n\nVotre adresse email a été confirmé avec succès. Vous contribuez à renforcer solidement les liens de confiance entre membres de la KCommunauté.',
      { username },
    ),
  ),
  start_publishing: StartPublishing,
  rappel_location: RentalReminder,
  auto_rejected: Refused,
  image_profil_rejected: Refused,
  permis_rejected: Refused,
  cni_rejected: Refused,
};
