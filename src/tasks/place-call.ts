// Calls somebody for free, from any screen that shows them.
import { t } from '../lib/translation';
import { permissions } from '../phone/permissions';
import { voice } from '../phone/voice';
import { VoiceCallService } from '../services/calls/VoiceCallService';
import type { Called } from '../services/calls/VoiceCallService';
import { act } from '../flow/act';
import { saying } from '../flow/errors';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';

/** Some builds of the app carry no calls. */
export const canPlaceCalls = (): boolean => voice.isThere();

export async function placeCall(page: Page, called: Called): Promise<void> {
  const allowed = await permissions.ask('microphone');
  // While the phone asked, a ride may have led the driver away.
  if (!page.open) return;
  if (allowed === 'denied' || allowed === 'prompt') {
    void nav.push('PermissionsManagerPage', { isForCall: true }, 'slide');
    return;
  }
  // On a bad line it may take long until it rings.
  await act(page, 'call', signal => VoiceCallService.startCall(called, signal), {
    givesUp: true,
    failed: saying(t('Une erreur est survenue.')),
  });
}
