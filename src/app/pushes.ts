// What reaches a driver unasked: ride offers open their screen, and push messages bring up to date what they are about.
import { nav } from '../flow/navigator';
import type { ScreenName } from '../flow/navigator';
import { reloadActionNotification } from '../holders/reload';
import { tripsProvider } from '../holders/TripsProvider';
import { userProvider } from '../holders/UserProvider';
import { clock } from '../phone/clock';
import { notifications } from '../phone/notifications';
import { push } from '../phone/push';
import type { PushMessage } from '../phone/service-worker';
import { sound } from '../phone/sound';
import { visibility } from '../phone/visibility';
import { voice } from '../phone/voice';
import { work } from '../phone/work';
import { VoiceCallService } from '../services/calls/VoiceCallService';
import { AudioManager } from '../services/offers/AudioManager';
import { startOffers, takeOffer } from '../services/offers/intake';
import { contentOf, isNew, offerInPush, offerInTap } from '../services/offers/messages';
import { session } from '../services/session';
import { fetchScreen } from '../ui/pages/Pages';
import { openRoute } from './routes';
import { step } from './step';

/** The first page of a driver whose session was refused: nothing of theirs is shown there. */
const entrances: (ScreenName | undefined)[] = ['LoginPage', 'LandingPage'];

export function showOffers(): void {
  startOffers({
    isFree: () => session.signedIn && !nav.shows('ShowCourseAppLaunch') && !entrances.includes(nav.pages[0]?.name),
    // One that does not come is asked for again on the screen itself.
    prepare: () => void fetchScreen('ShowCourseAppLaunch').catch(() => undefined),
    open: offer => nav.push('ShowCourseAppLaunch', offer, 'slide'),
  });
}

export function showCalls(): void {
  VoiceCallService.start({
    showIncoming: call => {
      voice.prepare();
      void nav.push('VoiceCallScreen', { call }, 'slide');
    },
    showOutgoing: call => void nav.push('VoiceCallerScreen', { call }, 'slide'),
  });
}

/** The office may have given the driver something to do. */
function reloadTrips(kind: unknown): void {
  if (kind === 'nouveau_voyage_trivano' || kind === 'nouvelle_course_manuelle') void tripsProvider.loadTrips();
}

function takePush(message: PushMessage): void {
  if (!session.signedIn) return;
  const { type, secondTypeNotif } = contentOf(message);
  void takeOffer(offerInPush(message));
  if (secondTypeNotif === 'radar_alert' && isNew(message) && visibility.visible()) {
    clock.after(500, () => void sound.play('attention_radar'));
  }
  if (secondTypeNotif === 'action_points') {
    void userProvider.getStatistiquesDay();
    if (message.data?.type_alert === 'notifcation') void userProvider.checkEligibleVtc();
  }
  reloadTrips(secondTypeNotif);
  // The service worker has answered it already.
  if (type !== 'access_network') reloadActionNotification();
}

export function followPushes(): void {
  push.listen(takePush);
  // The Android package gets none.
  if (work.canGoOn) {
    const follow = async () => (await import('../services/documents-as-pushes')).followDocuments(takePush);
    void step('notifications without push messages', follow);
    // A look for news has told the driver, and not the page that rested beside it.
    visibility.watch(visible => visible && reloadActionNotification());
  }
  notifications.onTap(tap => {
    openRoute(tap.route);
    const offer = offerInTap(tap);
    if (offer) void AudioManager.stopAudio().then(() => takeOffer(offer));
    const { secondTypeNotif } = contentOf(tap.data ?? {});
    if (!offer && secondTypeNotif === 'action_points') void userProvider.getStatistiquesDay();
    reloadTrips(secondTypeNotif);
    reloadActionNotification();
  });
}
