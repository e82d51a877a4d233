// Reports a radar or a jam where the driver is, once the countdown has run out.
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { PositionFailure, position } from '../../phone/position';

async function send(): Promise<void> {
  const { latitude, longitude } = await position.current();
  await repository.reportRadar({ latitude, longitude, type: 'mobile' });
}

/** The driver hears what became of the report, wherever they are by then, and the countdown closes. */
export async function reportRadar(page: Page<'CountdownPage'>): Promise<void> {
  const failed = async (error: unknown) => {
    const text =
      error instanceof PositionFailure
        ? t("Votre position n'a pas été trouvée. Veuillez réessayer.")
        : t('Une erreur est survenue. Veuillez réessayer.');
    await saying(text, 400, 409)(error);
    nav.close(page);
  };
  const succeeded = async () => {
    await showMessage(t('Radar signalé avec succès.'), 'success');
    nav.close(page);
  };
  await act(page, 'report', send, { wait: t('Alerte en cours...'), closable: false, failed, succeeded });
}
