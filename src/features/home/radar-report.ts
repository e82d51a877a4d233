// Reports a radar or a jam where the driver is, once the countdown has run out.
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { t, translation } from '../../lib/translation';
import { position } from '../../phone/position';

async function send(): Promise<void> {
  const { latitude, longitude } = await position.current();
  await repository.reportRadar({ latitude, longitude, type: 'mobile' });
}

/** The countdown closes after the answer of the platform; without a position it stays. */
export async function reportRadar(page: Page<'CountdownPage'>): Promise<void> {
  const failed = async (error: unknown) => {
    console.warn(`The report was not taken. ${String(error)}`);
    if (!(error instanceof HttpFailure)) {
      void showMessage(t("Votre position n'a pas été trouvée. Veuillez réessayer."), 'error');
      return;
    }
    const said = [400, 409].includes(error.status ?? 0) && error.said;
    const text = said ? translation.find(said) : t('Une erreur est survenue. Veuillez réessayer.');
    await showMessage(text, 'error', said ? 5 : 3);
    nav.close(page);
  };
  const reported = await act(page, 'report', send, { wait: t('Alerte en cours...'), closable: false, failed });
  if (!reported) return;
  await showMessage(t('Radar signalé avec succès.'), 'success');
  nav.close(page);
}
