// The page on which the driver finds a place by typing part of its name.
import { ArrowRight, MapPin, MapPinOff } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import type { AutocompletePrediction } from '../../records/map';
import { IconTile } from '../../ui/cards/IconTile';
import { useOwnState } from '../../ui/pages/Frame';
import { SearchField } from '../../ui/fields/SearchField';
import { TopBar } from '../../ui/pages/TopBar';
import { MapPicture } from './MapPicture';
import css from './PlaceSearch.module.css';
import { _PlaceSearchState } from './PlaceSearch.state';

interface Props {
  page: Page<'SearchScreen' | 'AutoplexionPlace'>;
  title: string;
}

export const PlaceSearch = observer(({ page, title }: Props) => {
  const state = useOwnState(_PlaceSearchState, page);
  return (
    <main>
      <TopBar title={title} />
      <SearchField label={t('Tapez un lieu')} text={state.text} onChange={state.onSearchChanged} />
      <Result state={state} />
    </main>
  );
});

const Result = observer(({ state }: { state: _PlaceSearchState }) => {
  switch (state.processState) {
    case 'LOADING':
      return (
        <div className={css.middle} role="status">
          <span className={css.pulse} />
          <p>{t('Recherche en cours...')}</p>
        </div>
      );
    case 'EMPTY':
      return (
        <div className={css.middle} role="status">
          <MapPinOff className={css.none} aria-hidden />
          <p>{t('Aucun lieu trouvé')}</p>
        </div>
      );
    case 'SUCCESS':
      return (
        <ul className={css.places}>
          {state.suggestions.map((place, index) => (
            <li key={place.place_id ?? index}>
              <Suggestion place={place} choose={state.choose} />
            </li>
          ))}
        </ul>
      );
    default:
      return (
        <div className={css.middle}>
          <MapPicture className={css.picture} />
          <h2>{t('Recherchez un lieu')}</h2>
          <p>{t('Entrez au moins 3 caractères pour lancer la recherche')}</p>
        </div>
      );
  }
});

const Suggestion = ({ place, choose }: { place: AutocompletePrediction; choose: _PlaceSearchState['choose'] }) => {
  const { main_text, secondary_text } = place.structured_formatting ?? {};
  const tap = () => {
    (document.activeElement as HTMLElement | null)?.blur();
    void choose(place);
  };
  return (
    <button type="button" onClick={tap}>
      <IconTile icon={MapPin} size={44} />
      <span className={css.place}>
        {main_text && <strong>{main_text}</strong>}
        <span>{secondary_text ?? place.description ?? 'Adresse inconnue'}</span>
      </span>
      <ArrowRight aria-hidden />
    </button>
  );
};
