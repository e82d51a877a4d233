// Replaces the photo of a vehicle for rent.
import { repository } from '../../data/repository';
import type { Page } from '../../flow/page';
import { documentQuestion, choosePhoto, sendPhoto, vehiclePhoto } from '../../tasks/photo';
import { autoMotoProvider } from '../../holders/AutoMotoProvider';
import { pictures } from '../../services/pictures';

export class _ImageLocationDisplayerState {
  readonly #page: Page<'ImageLocationDisplayer'>;

  constructor(page: Page<'ImageLocationDisplayer'>) {
    this.#page = page;
  }

  get address(): string {
    return vehiclePhoto(this.#page.needs.vehicle);
  }

  edit = async (): Promise<void> => {
    const photo = await choosePhoto(this.#page, documentQuestion("Choisir l'image de l'auto/moto depuis :"));
    if (photo) await sendPhoto(this.#page, this.#page.needs.vehicle, photo, this.show);
  };

  /** The new photo stands at once wherever the app shows it: its addresses may stay as they were. */
  private show = async (photo: Blob): Promise<void> => {
    await pictures.replace(this.address, photo);
    const auto = autoMotoProvider.listAutoMoto.find(({ id }) => id === this.#page.needs.vehicle);
    await pictures.evict(auto?.picture ?? '');
    if (!auto?.isVTC) return;
    await pictures.evict('/auto_moto/get_picture');
    void repository.fetchAutoMoto();
  };
}
