// Finds places while the driver types, and hands the chosen one to whoever opened the page.
import { makeAutoObservable } from 'mobx';
import { getPlaceDetailsTaxi, placesAutocomplete } from '../../data/maps';
import { act } from '../../flow/act';
import { Latest } from '../../flow/latest';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { after } from '../../flow/repeat';
import type { ProcessState } from '../../lib/kinds';
import type { AutocompletePrediction, PlaceAutocompleteResponse } from '../../records/map';

const shown = 5;

export class _PlaceSearchState {
  text = '';
  processState: ProcessState = 'NONE';
  suggestions: AutocompletePrediction[] = [];
  readonly #page: Page<'SearchScreen' | 'AutoplexionPlace'>;
  /** The map platform counts everything with this mark as one search. */
  readonly #search = crypto.randomUUID();
  readonly #answers = new Latest();
  #lastQuery = '';
  #stopWaiting = () => {};

  constructor(page: Page<'SearchScreen' | 'AutoplexionPlace'>) {
    this.#page = page;
    makeAutoObservable(this, {}, { autoBind: true, deep: false });
  }

  onSearchChanged(text: string): void {
    this.text = text;
    if (text === this.#lastQuery) return;
    this.#stopWaiting();
    this.#stopWaiting = after(this.#page, 500, this.searchTyped);
  }

  private searchTyped(): void {
    if (this.text.length >= 3) void this.placesAutocomplete(this.text);
  }

  private async placesAutocomplete(query: string): Promise<void> {
    this.#lastQuery = query;
    this.processState = 'LOADING';
    await this.#answers.ask(() => placesAutocomplete(query, this.#search), this.show, this.#page.signal);
  }

  private show(reply: PlaceAutocompleteResponse | undefined): void {
    const found = reply?.predictions ?? [];
    this.processState = !reply ? 'NONE' : found.length ? 'SUCCESS' : 'EMPTY';
    this.suggestions = found.slice(0, shown);
  }

  /** A failure leaves the list as it is, for another tap. */
  async choose({ place_id = '', description }: AutocompletePrediction): Promise<void> {
    const found = await act(this.#page, 'choose', () => getPlaceDetailsTaxi(place_id), {
      // Whoever has tapped the wrong one goes back, and chooses another.
      givesUp: true,
      // The text of the error names neither address nor key.
      failed: error => console.warn(`The place could not be read. ${String(error)}`),
    });
    if (!found) return;
    const { nom, latitude, longitude } = found.answer;
    nav.close(this.#page, { nom: description ?? nom, latitude, longitude });
  }
}
