// Reports a radar or a jam where the driver is, once the countdown has run out.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { position } from '../../phone/position';

async function send(): Promise<void> {
  const { latitude, longitude } = await position.current();
  await repository.reportRadar({ latitude, longitude, type: 'mobile' });
}

/** The countdown closes after the answer of the platform; without a position it stays until the driver closes it. */
export async function reportRadar(page: Page<'CountdownPage'>): Promise<void> {
  const failed = async (error: unknown) => {
    if (!(error instanceof HttpFailure)) {
      console.warn(`The radar is not reported. ${String(error)}`);
      return;
    }
    await saying(t('Une erreur est survenue. Veuillez réessayer.'), 400, 409)(error);
    nav.close(page);
  };
  const reported = await act(page, 'report', send, { wait: t('Alerte en cours...'), closable: false, failed });
  if (!reported) return;
  await showMessage(t('Radar signalé avec succès.'), 'success');
  nav.close(page);
}
