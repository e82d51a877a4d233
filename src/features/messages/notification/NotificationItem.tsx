// One notification in full, laid out like a conversation with the platform.
import { Play } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import type { Found } from '../../../data/documents/database';
import type { AppNotification } from '../../../data/documents/queries';
import { goHomeFrom } from '../../../flow/home';
import { openShuttle } from '../../../tasks/shuttle';
import { Stamp } from '../../../lib/stamp';
import { t, translation } from '../../../lib/translation';
import { AllerCoursePlanifer } from '../../../ui/cards/AllerCoursePlanifer';
import { ForeignHtml, openLink } from '../../../ui/cards/ForeignHtml';
import { Picture } from '../../../ui/cards/Picture';
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';
import { Column } from '../../../ui/pages/Column';
import { useOwnState, usePage } from '../../../ui/pages/Frame';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { TopBar } from '../../../ui/pages/TopBar';
import wall from '../Wall.module.css';
import { account } from './account';
import css from './NotificationItem.module.css';
import { _NotificationItemState, openPhoto, openSchoolTrips } from './NotificationItem.state';
import { rental } from './rental';
import { RideOffer } from './RideOffer';
import { PlatformBubble } from './PlatformBubble';

interface Props {
  message: Found<AppNotification>;
}

const Media = observer(({ message: { media_type, imageUrl, videoUrl } }: Props) => {
  if (media_type === 'image' && imageUrl) {
    return (
      <button type="button" aria-label={t('Agrandir la photo')} onClick={() => openPhoto(imageUrl)}>
        <Picture className={css.picture} address={imageUrl} alt="" placeholder={null} />
      </button>
    );
  }
  if (media_type !== 'video' || !videoUrl) return null;
  return (
    <button type="button" className={css.video} aria-label={t('Voir la vidéo')} onClick={() => openLink(videoUrl)}>
      <Play aria-hidden />
    </button>
  );
});

const Offered = observer(({ message }: Props) => {
  const page = usePage();
  const { data, secondTypeNotif } = message;
  switch (secondTypeNotif) {
    case 'nouvelle_course':
      return <RideOffer course={Number(data?.courseId)} />;
    case 'nouveau_voyage_trivano':
      return (
        <GlowingCommandButton onClick={() => openSchoolTrips(message)}>
          {t('Voir la navette Trivano')}
        </GlowingCommandButton>
      );
    case 'nouvelle_course_manuelle':
      return (
        <GlowingCommandButton onClick={() => void openShuttle(page, Number((data?.courseId as { id?: unknown })?.id))}>
          {t('Voir la navette aéroport')}
        </GlowingCommandButton>
      );
    case 'course_planifiee':
      return <AllerCoursePlanifer goOn={() => goHomeFrom(page)} />;
    default:
      return <Media message={message} />;
  }
});

const System = ({ message }: Props) => (
  <PlatformBubble at={message.date}>
    <ForeignHtml html={message.text ?? ''} />
    <div className={css.offered}>
      <Offered message={message} />
    </div>
  </PlatformBubble>
);

/** Of any other type only the day is shown. */
const contents: Record<string, ((props: Props) => React.ReactNode) | undefined> = {
  system_notification: System,
  ...account,
  ...rental,
};

export default observer(({ page }: ScreenProps<'NotificationItem'>) => {
  const { message } = page.needs;
  const state = useOwnState(_NotificationItemState, message.id);
  useEffect(() => state.read(), [state]);
  const Content = contents[message.type ?? 'system_notification'];
  const day = message.date && Stamp.local(message.date);
  return (
    <ConnectionGuard>
      <main className={`${wall.page} ${css.page}`}>
        <TopBar title={t('Notifications')} />
        <Column className={css.column}>
          {day && (
            <p className={wall.day}>
              {day.format(translation.locale, { day: '2-digit', month: 'long', year: 'numeric' })}
            </p>
          )}
          {Content && (
            <>
              <Content message={message} />
              <PlatformBubble>{t('🌍🤝 Unissons nos routes, partageons nos voyages ! 🚗💨')}</PlatformBubble>
            </>
          )}
        </Column>
      </main>
    </ConnectionGuard>
  );
});
