// The connection that announces accepted rides, and what the ride screens share: the ride and the driver's penalty.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../data/repository';
import { initSocket, joinCourse } from '../data/socket';
import { Reading } from '../flow/reading';
import type { User } from '../records/account';
import type { AnnulationPenalite, DemandeCourse } from '../records/ride';
import { session } from '../services/session';

export class WebsocketProvider {
  /** The ride on the ride screen, as last read; the last one stays when it has ended. */
  course: DemandeCourse | undefined;
  readonly #socket = initSocket();
  readonly #penalty = new Reading(session, () => repository.getAnnulationPenalite());

  constructor() {
    makeAutoObservable(this, { course: observableRef });
  }

  get annulationPenalite(): AnnulationPenalite | undefined {
    return this.#penalty.answer;
  }
  setCourse(course: DemandeCourse | undefined): void {
    this.course = course;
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
session.whenEnding(() => websocketProvider.setCourse(undefined));
