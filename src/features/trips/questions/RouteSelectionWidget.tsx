// Asks which road the driver takes.
import { Car, MoveVertical, Route as RouteSign } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Route } from '../../../ui/map/layers';
import { RideMap } from '../../../ui/map/RideMap';
import { Loading } from '../../../ui/pages/Outcome';
import { Next, QuestionFrame } from './QuestionFrame';
import type { Roads } from './Roads';
import css from './RouteSelectionWidget.module.css';
import type { QuestionProps } from './Wizard';

const RoadMap = observer(({ roads }: { roads: Roads }) => (
  <div className={css.map}>
    <RideMap camera={roads.camera}>
      {roads.options.map(({ polyCoor }, index) =>
        index === roads.selected ? null : <Route key={index} points={polyCoor} road="other" />,
      )}
      {/* Drawn last, it lies above the others. */}
      {roads.points.length > 0 && <Route key={`chosen ${roads.selected}`} points={roads.points} road="chosen" />}
    </RideMap>
  </div>
));

export const RouteSelectionWidget = observer(({ wizard }: QuestionProps) => {
  const { trip, goToNext } = wizard;
  const { options, selected, isComing, points, select } = trip.roads;
  const next = () => {
    trip.answer({ coord: points.map(({ latitude, longitude }) => ({ lat: latitude, lng: longitude })) });
    goToNext();
  };
  return (
    <QuestionFrame
      title={t('Quelle est votre route ?')}
      text={t('Choisissez le meilleur itinéraire pour votre trajet')}
      foot={<Next isQuiet={!options.length} disabled={isComing} onClick={next} />}
    >
      {isComing && (
        <div className={css.empty} role="status">
          <Loading />
          {t('Recherche des itinéraires...')}
        </div>
      )}
      {!isComing && options.length === 0 && (
        <div className={css.empty}>
          <RouteSign aria-hidden />
          <h2>{t('Aucun itinéraire disponible')}</h2>
          <p>{t("Aucun itinéraire n'a été trouvé pour le trajet demandé")}</p>
        </div>
      )}
      {options.length > 0 && (
        <>
          <RoadMap roads={trip.roads} />
          <fieldset className={css.roads}>
            <legend>
              {t("Options d'itinéraire")}
              {options.length > 2 && (
                <span>
                  <MoveVertical aria-hidden />
                  {t('Faire défiler')}
                </span>
              )}
            </legend>
            {options.map(({ routes: { legs, summary } }, index) => (
              <label key={index}>
                <Car aria-hidden />
                <span>
                  <b>{legs[0]?.duration.text}</b>
                  {[legs[0]?.distance.text, summary].filter(Boolean).join(' - ')}
                </span>
                <input type="radio" name="road" checked={index === selected} onChange={() => select(index)} />
              </label>
            ))}
          </fieldset>
        </>
      )}
    </QuestionFrame>
  );
});
