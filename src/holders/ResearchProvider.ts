// The carpool trip that the driver is looking at, and what they have answered to those who want to come along.
import { createAtom } from 'mobx';
import { repository } from '../data/repository';
import { Reading } from '../flow/reading';
import type { Travel } from '../records/trip';
import { session } from '../services/session';

type Answer = 'ACCEPTE' | 'REFUSE';

export class ResearchProvider {
  #travel: Travel | undefined;
  /** The record is the one that its list holds, and not observable: whoever shows it hears of changes in it by this. */
  readonly #changes = createAtom('selectedTravel');
  /** By booking. A list that was on its way when the driver answered does not know it yet. */
  readonly #answers = new Map<number, Answer>();
  /** Only the platform knows who comes along by now, and what they pay. */
  readonly #reading = new Reading(session, () => this.read());
  readonly reread = this.#reading.renew;

  constructor() {
    session.whenEnding(() => {
      this.#answers.clear();
      this.setSelectedTravel();
    });
  }

  get selectedTravel(): Travel | undefined {
    this.#changes.reportObserved();
    return this.#travel;
  }

  setSelectedTravel(travel?: Travel): void {
    this.#travel = travel;
    this.#recall();
  }
  #recall(): void {
    for (const { id = 0, statut } of this.#travel?.passagers ?? []) {
      const answer = this.#answers.get(id);
      if (answer && statut === 'PASSIF') this.#settle(id, answer);
    }
    this.#changes.reportChanged();
  }

  updatePassagerAccepted(booking: number): void {
    this.#answer(booking, 'ACCEPTE');
  }
  updatePassagerRejected(booking: number): void {
    this.#answer(booking, 'REFUSE');
  }
  #answer(booking: number, answer: Answer): void {
    this.#answers.set(booking, answer);
    this.#settle(booking, answer);
    this.#changes.reportChanged();
  }
  /** An answered booking moves to the end, unless it has been paid since. */
  #settle(booking: number, statut: Answer): void {
    const passengers = this.#travel?.passagers ?? [];
    const answered = passengers.find(({ id }) => id === booking);
    if (!this.#travel || !answered || answered.statut === 'ACTIF') return;
    const others = passengers.filter(({ id }) => id !== booking);
    Object.assign(this.#travel, { passagers: [...others, { ...answered, statut }] });
  }

  /** What has become of a trip: its list holds the same record, and shows it too. */
  patch(id: number, changes: Partial<Travel>): void {
    if (this.#travel?.id !== id) return;
    Object.assign(this.#travel, changes);
    this.#recall();
  }
  private async read(): Promise<void> {
    const { id } = this.#travel ?? {};
    if (id !== undefined) this.patch(id, await repository.getTrajetById({ id }));
  }
}

export const researchProvider = new ResearchProvider();
