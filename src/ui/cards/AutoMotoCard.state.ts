// What the driver does with one of their vehicles: change it, offer it for rent, and take that back.
import { repository } from '../../data/repository';
import { act } from '../../flow/act';
import { saying } from '../../flow/errors';
import { showMessageThen } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { Once } from '../../flow/once';
import type { Page } from '../../flow/page';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { isObject } from '../../records/codec';
import type { JsonObject } from '../../records/codec';

/** The vehicle's rental offer; none while it is not for rent. */
export const offerOf = ({ location }: AutoMoto): JsonObject | undefined => (isObject(location) ? location : undefined);
/** Only what the platform has a photo of can earn money. */
export const hasPhoto = ({ autoMotoPictureCode }: AutoMoto): boolean => Boolean(autoMotoPictureCode);

export class _AutoMotoCardState {
  readonly #page: Page;
  readonly #id: number;
  readonly #withdrawing = new Once(async () => {
    const autos = await repository.getUserAllAuto();
    return autos.some(auto => auto.id === this.#id && !offerOf(auto)) || undefined;
  });

  constructor(page: Page, id = 0) {
    this.#page = page;
    this.#id = id;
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
    const send = () => repository.retraitLocationAuto({ autoId: this.#id });
    await act(this.#page, `withdraw ${this.#id}`, () => this.#withdrawing.send(send), {
      closable: false,
      failed: saying(t('Une erreur est survenue. Veuillez réessayer.')),
      succeeded: () => {
        autoMotoProvider.change(auto, { location: undefined });
        showMessageThen(t('Votre auto/moto a été retiré avec succès.'), 'plain', then);
      },
    });
  }
}
