// The connection that announces accepted rides, and the driver's penalty for cancelling them.
import { repository } from '../data/repository';
import { initSocket, joinCourse } from '../data/socket';
import { Reading } from '../flow/reading';
import type { User } from '../records/account';
import type { AnnulationPenalite } from '../records/ride';
import { session } from '../services/session';

export class WebsocketProvider {
  readonly #socket = initSocket();
  readonly #penalty = new Reading(session, () => repository.getAnnulationPenalite());

  get annulationPenalite(): AnnulationPenalite | undefined {
    return this.#penalty.answer;
  }

  /** Reads the penalty again; after a failure the last one stays. */
  setAnnulationPenalite(): void {
    void this.#penalty.renew();
  }

  /** Tells the back end that the driver has joined the ride they accepted, if the connection is up at this moment. */
  joinCourse(driver: User | undefined, courseId: number): void {
    if (driver) joinCourse(this.#socket, driver.id ?? 0, courseId);
  }
}

export const websocketProvider = new WebsocketProvider();
