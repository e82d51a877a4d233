// Page elements that stand on the map: any pin, the card that names a place, and the driver.
import { CircleDot, MapPin } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, type ReactNode } from 'react';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import type { Fix } from '../../phone/position';
import { turnTowards } from './geometry';
import css from './marks.module.css';
import { useMapContent } from './RideMap';
import { VehicleAbove } from './VehicleAbove';

interface PinProps {
  at: Place;
  children: ReactNode;
}

/** Its lower left corner stands on the place. */
export function Pin({ at: { latitude, longitude }, children }: PinProps) {
  const content = useMapContent();
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(
    () =>
      content.addMark({
        place: { latitude, longitude },
        stand: (x, y) => {
          element.current!.style.transform = `translate(${x}px, ${y}px) translateY(-100%)`;
        },
      }),
    [content, latitude, longitude],
  );
  return (
    <div className={css.pin} ref={element}>
      {children}
    </div>
  );
}

const TextOnMarkVTC = ({ placeName, isDepart }: { placeName: string; isDepart: boolean }) => {
  const Icon = isDepart ? CircleDot : MapPin;
  return (
    <div className={css.card} data-depart={isDepart}>
      <span className={css.icon}>
        <Icon aria-hidden />
      </span>
      <div>
        <b>{isDepart ? t('Départ') : t('Arrivée')}</b>
        <p>{placeName}</p>
      </div>
    </div>
  );
};

interface PlaceLabelProps {
  at: Place;
  placeName: string;
  isDepart: boolean;
  /** Whether the card stands over its place, and not to the right of it. */
  centred?: boolean;
}

/** The card on its place; it moves aside to stay in sight, and below the place when it would cover another card. */
export function PlaceLabel({ at: { latitude, longitude }, placeName, isDepart, centred = false }: PlaceLabelProps) {
  const content = useMapContent();
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const label = element.current!;
    let height = 0;
    return content.addMark({
      place: { latitude, longitude },
      card() {
        height = label.offsetHeight;
        const width = label.offsetWidth;
        return { width, height, pointer: centred ? width / 2 : 24 };
      },
      stand(x, y, aside) {
        const { left, below, isOut, isUnder } = aside!;
        label.style.transform = `translate(${x + left}px, ${below ? y : y - height}px)`;
        label.style.setProperty('--pointer', `${-left}px`);
        label.toggleAttribute('data-below', below);
        label.toggleAttribute('data-out', isOut);
        label.toggleAttribute('data-under', isUnder);
      },
    });
  }, [content, latitude, longitude, centred]);
  return (
    <div className={css.label} ref={element} data-depart={isDepart}>
      <TextOnMarkVTC placeName={placeName} isDepart={isDepart} />
    </div>
  );
}

interface DriverMarkerProps {
  at: Pick<Fix, 'latitude' | 'longitude' | 'heading' | 'headingAccuracy'>;
  /** The class of the vehicle, such as "ZEM". */
  kind?: string | undefined;
  onRest?: () => void;
}

/** How the vehicle comes to its place. */
interface Glide {
  heading: number;
  /** Where it begins: how far from the place, in px, and heading where. */
  x: number;
  y: number;
  from: number;
  animation?: Animation;
}

/** The glide over a way on the screen, from where the last one has come so far. */
function glideOver(way: { x: number; y: number }, heading: number, last: Glide): Glide {
  const left = 1 - (last.animation?.effect?.getComputedTiming().progress ?? 1);
  const from = last.heading - (last.heading - last.from) * left;
  return { heading: turnTowards(from, heading), x: last.x * left - way.x, y: last.y * left - way.y, from };
}

/** The driver's vehicle: glides from one position to the next, and turns the shorter way. */
export function DriverMarker({ at, kind, onRest }: DriverMarkerProps) {
  const { latitude, longitude } = at;
  const heading = at.heading - at.headingAccuracy;
  const content = useMapContent();
  const pin = useRef<HTMLDivElement>(null);
  const vehicle = useRef<HTMLDivElement>(null);
  const glide = useRef<Glide>(undefined);
  const rested = useRef(onRest);
  useEffect(() => void (rested.current = onRest));
  const place = useRef<Place>({ latitude, longitude });
  const drawnAt = useRef<Place>({ latitude, longitude });
  useLayoutEffect(
    () =>
      content.addMark({
        get place() {
          return place.current;
        },
        stand(x, y) {
          drawnAt.current = place.current;
          pin.current!.style.transform = `translate(${x}px, ${y}px) translate(-50%, -50%)`;
        },
      }),
    [content],
  );
  useLayoutEffect(() => {
    place.current = { latitude, longitude };
    const way = content.pixelsBetween(drawnAt.current, place.current) ?? { x: 0, y: 0 };
    const length = Math.hypot(way.x, way.y);
    const last = glide.current;
    // Each step keeps the phone busy for a while: one that could hardly be seen waits for the next.
    if (last && length < 6 && Math.abs(turnTowards(last.heading, heading) - last.heading) < 5) {
      rested.current?.();
      return;
    }
    const next = last ? glideOver(way, heading, last) : { heading, x: 0, y: 0, from: heading };
    glide.current = next;
    vehicle.current!.style.transform = `rotate(${next.heading}deg)`;
    if (!last) return;
    content.placeMarks();
    last.animation?.cancel();
    if (length > 300) {
      rested.current?.();
      return;
    }
    next.animation = vehicle.current!.animate(
      [
        { transform: `translate(${next.x}px, ${next.y}px) rotate(${next.from}deg)` },
        { transform: `translate(0, 0) rotate(${next.heading}deg)` },
      ],
      { duration: 500, easing: 'ease-out' },
    );
    // Listening costs the phone one more picture.
    if (rested.current) next.animation.onfinish = rested.current;
  }, [content, latitude, longitude, heading]);
  return (
    <div className={css.pin} ref={pin}>
      <div className={css.driver} ref={vehicle}>
        <VehicleAbove kind={kind} />
      </div>
    </div>
  );
}
