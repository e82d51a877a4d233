// What the driver does with one of their vehicles: change it, offer it for rent, and take that back.
import { send } from '../../flow/errand';
import { sayingPlainly } from '../../flow/errors';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { isObject } from '../../records/codec';
import type { JsonObject } from '../../records/codec';
import { withdrawal } from '../../services/errands/rental';

/** The vehicle's rental offer; none while it is not for rent. */
export const offerOf = ({ location }: AutoMoto): JsonObject | undefined => (isObject(location) ? location : undefined);
/** Only what the platform has a photo of can earn money. */
export const hasPhoto = ({ autoMotoPictureCode }: AutoMoto): boolean => Boolean(autoMotoPictureCode);

export class _AutoMotoCardState {
  readonly #page: Page;

  constructor(page: Page) {
    this.#page = page;
  }

  openPhoto({ id = 0, autoMotoVerified }: AutoMoto): void {
    void nav.push('ImageLocationDisplayer', { vehicle: id, isValidated: autoMotoVerified });
  }
  edit(auto: AutoMoto): void {
    void nav.push('EditAutoMoto', { auto });
  }
  offer(auto: AutoMoto): void {
    void nav.push('SetCarInLocationOtherForm', { auto });
  }
  async withdraw(auto: AutoMoto, then: () => void): Promise<void> {
    await send(
      this.#page,
      withdrawal,
      { autoId: auto.id ?? 0 },
      {
        closable: false,
        failed: sayingPlainly(t('Une erreur est survenue. Veuillez réessayer.')),
        taken: () => autoMotoProvider.change(auto, { location: undefined }),
        succeeded: () => showMessageThen(t('Votre auto/moto a été retiré avec succès.'), 'plain', then),
      },
    );
  }
}
