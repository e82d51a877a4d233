// Reports a radar or a jam where the driver is, once the countdown has run out.
import { send } from '../../flow/errand';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { clock } from '../../phone/clock';
import { PositionFailure } from '../../phone/position';
import { radar } from '../../services/errands/home';

export async function reportRadar(page: Page<'CountdownPage'>): Promise<void> {
  const given = { at: clock.now() };
  await send(page, radar, given, {
    wait: t('Alerte en cours...'),
    closable: false,
    async failed(error) {
      // The page stays, with its way back.
      if (error instanceof PositionFailure) return;
      await saying(t('Une erreur est survenue. Veuillez réessayer.'), 400, 409)(error);
      nav.close(page);
    },
    async succeeded() {
      await showMessage(t('Radar signalé avec succès.'), 'success');
      nav.close(page);
    },
  });
}
