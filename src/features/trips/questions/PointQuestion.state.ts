// Where exactly passengers get on or off: a tap on the map, the driver's own position, or a typed text.
import { makeAutoObservable } from 'mobx';
import { geocodingByPhoton } from '../../../data/maps';
import { ErrorMessage } from '../../../flow/errors';
import { showMessage } from '../../../flow/messages';
import type { Place } from '../../../lib/distance';
import { t } from '../../../lib/translation';
import { permissions } from '../../../phone/permissions';
import { position, PositionFailure } from '../../../phone/position';
import type { End } from './PlaceQuestion.state';
import type { ExactPlace } from './ExactPlace';
import type { Wizard } from './Wizard';

export class _PointQuestionState {
  readonly #wizard: Wizard;
  readonly #end: End;

  constructor(wizard: Wizard, end: End) {
    this.#wizard = wizard;
    this.#end = end;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get point(): ExactPlace {
    const { meeting, dropOff } = this.#wizard.trip;
    return this.#end === 'depart' ? meeting : dropOff;
  }

  async mark({ latitude, longitude }: Place): Promise<void> {
    const { point } = this;
    point.mark({ latitude, longitude });
    await this.#wizard.ask(
      `point ${latitude}, ${longitude}`,
      () => geocodingByPhoton(latitude, longitude),
      place => {
        if (place) point.name(place);
        else void showMessage('Impossible de récupérer les coordonnées de ce lieu', 'error');
      },
    );
  }

  async markOwnPosition(): Promise<void> {
    const { ask, displaySnack } = this.#wizard;
    const tellRefusal = () => displaySnack('Veuillez accorder les permissions nécéssaires');
    const allowed = await permissions.ask('position');
    if (allowed === 'denied' || allowed === 'prompt') return tellRefusal();
    // A browser that does not tell asks the driver only now.
    const isRefused = (error: unknown) => error instanceof PositionFailure && error.reason === 'denied';
    const fail = (error: unknown) => (isRefused(error) ? tellRefusal() : ErrorMessage(error));
    await ask('own position', position.current, this.mark, fail);
  }

  confirm(): void {
    const { trip, goToNext, displaySnack } = this.#wizard;
    const { chosen, text } = this.point;
    const isDepart = this.#end === 'depart';
    if (!text.text.trim()) {
      if (!isDepart) displaySnack(t('Veuillez entrer une adresse précise.'));
      return;
    }
    if (!isDepart) trip.findRoads();
    trip.answer(isDepart ? { lieuDeRencontreDepart: chosen } : { lieuDeRencontreArrivee: chosen });
    goToNext();
  }
}
