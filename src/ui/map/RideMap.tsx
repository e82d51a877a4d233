// The map of a screen. What stands or is drawn on it are its children; a state class moves it through its camera.
import { Compass, Minus, Plus } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { createContext, useContext, useEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { createPortal } from 'react-dom';
import type { Camera } from '../../flow/camera';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { Retry } from '../fields/Retry';
import { usePage } from '../pages/Frame';
import { fetchMaps } from './library';
import css from './RideMap.module.css';
import { fitMap, showMap } from './show-map';
import { MapContent } from './map-content';

const OnStage = createContext<MapContent | undefined>(undefined);
export const useMapContent = (): MapContent => {
  const content = useContext(OnStage);
  if (!content) throw new Error('This component stands on no map');
  return content;
};

const percent = (share: number) => `${share * 100}%`;

interface Props {
  camera: Camera;
  /** The share of the page's height that the map takes, from above. */
  height?: number;
  /** The shares of the page's height that a resting sheet and a banner take: what the map shows keeps clear of them. */
  sheet?: number;
  banner?: number;
  turns?: boolean;
  zooms?: boolean;
  /** Told the place that was tapped, unless something stands on it. */
  onTap?: (place: Place) => void;
  children?: ReactNode;
}

export const RideMap = observer((props: Props) => {
  const { camera, height = 1, sheet = 0, banner = 0, turns = false, zooms = false, onTap, children } = props;
  const page = usePage();
  const box = useRef<HTMLDivElement>(null);
  const [content] = useState(() => new MapContent());
  const [hasFailed, setFailed] = useState(false);
  // A covered page gives its map to the one in front.
  const isInFront = page.open && !page.resting;

  const top = banner / height;
  const bottom = Math.max(0, sheet + height - 1) / height;
  useEffect(() => {
    content.use = { top, bottom, turns };
    fitMap(content);
  }, [content, top, bottom, turns]);

  useEffect(() => void (content.onTap = onTap), [content, onTap]);
  useEffect(() => void box.current!.append(content.ground), [content]);
  useEffect(() => {
    if (!isInFront || hasFailed) return undefined;
    let isOver = false;
    let end: (() => void) | undefined;
    fetchMaps()
      .then(maps => {
        if (!isOver) end = showMap(maps, box.current!, content, camera);
      })
      .catch(error => {
        console.warn(`The map cannot be shown. ${String(error)}`);
        setFailed(true);
      });
    return () => {
      isOver = true;
      end?.();
    };
  }, [content, camera, isInFront, hasFailed]);

  const faceNorth = () => content.map?.easeTo({ bearing: 0, pitch: 0 });
  return (
    <div
      className={css.map}
      ref={box}
      style={{ height: percent(height), '--top': percent(top), '--bottom': percent(bottom) } as CSSProperties}
    >
      {createPortal(<OnStage value={content}>{children}</OnStage>, content.ground)}
      {turns && (
        <button type="button" className={css.compass} aria-label={t('Vers le nord')} onClick={faceNorth}>
          <Compass />
        </button>
      )}
      {zooms && !hasFailed && (
        <div className={css.zooms}>
          <button type="button" aria-label={t('Agrandir la carte')} onClick={() => content.map?.zoomIn()}>
            <Plus aria-hidden />
          </button>
          <button type="button" aria-label={t('Réduire la carte')} onClick={() => content.map?.zoomOut()}>
            <Minus aria-hidden />
          </button>
        </div>
      )}
      {hasFailed && (
        <div className={css.failed}>
          <p>{t("La carte n'a pas pu être chargée.")}</p>
          <Retry onClick={() => setFailed(false)} />
        </div>
      )}
    </div>
  );
});
