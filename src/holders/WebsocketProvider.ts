// The connection that announces accepted rides, and what the ride screens share: the ride and the driver's penalty.
import { makeAutoObservable, observableRef } from 'mobx';
import { repository } from '../data/repository';
import { initSocket, joinCourse } from '../data/socket';
import { Latest } from '../flow/latest';
import type { User } from '../records/account';
import type { AnnulationPenalite, DemandeCourse } from '../records/ride';
import { session } from '../services/session';

export class WebsocketProvider {
  /** The ride on the ride screen, as last read; the last one stays when it has ended. */
  course: DemandeCourse | undefined;
  annulationPenalite: AnnulationPenalite | undefined;
  readonly #socket = initSocket();
  readonly #penalty = new Latest();

  constructor() {
    makeAutoObservable(this, { course: observableRef, annulationPenalite: observableRef });
  }

  setCourse(course: DemandeCourse | undefined): void {
    this.course = course;
  }

  /** Reads the penalty again; after a failure the last one stays. */
  setAnnulationPenalite(): void {
    this.#penalty
      .take(repository.getAnnulationPenalite, found => this.takePenalty(found))
      .catch(error => console.warn(`The cancellation penalty stays as it was. ${String(error)}`));
  }

  /** At sign-out; an answer for the former driver no longer counts. */
  resetAnnulationPenalite(): void {
    this.#penalty.drop();
    this.takePenalty(undefined);
  }

  /** Tells the back end that the driver has joined the ride they accepted, if the connection is up at this moment. */
  joinCourse(driver: User | undefined, courseId: number): void {
    if (driver) joinCourse(this.#socket, driver.id ?? 0, courseId);
  }

  private takePenalty(penalty: AnnulationPenalite | undefined): void {
    this.annulationPenalite = penalty;
  }
}

export const websocketProvider = new WebsocketProvider();
session.whenEnding(() => {
  websocketProvider.setCourse(undefined);
  websocketProvider.resetAnnulationPenalite();
});
