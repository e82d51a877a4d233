// Page elements that stand on the map: any pin, the card that names a place, and the driver.
import { CircleDot, MapPin } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, type ReactNode } from 'react';
import type { Place } from '../../lib/distance';
import { t } from '../../lib/translation';
import { turned } from './geometry';
import css from './marks.module.css';
import { useStage } from './RideMap';
import type { Stage } from './stage';
import { VehicleAbove } from './VehicleAbove';

interface PinProps {
  at: Place;
  /** The point of the pin that stands on its place, as shares of its width and height: its foot, unless told. */
  anchor?: [x: number, y: number];
  children: ReactNode;
}

export function Pin({ at: { latitude, longitude }, anchor: [right, down] = [0.5, 1], children }: PinProps) {
  const stage = useStage();
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(
    () =>
      stage.stand({
        place: { latitude, longitude },
        stand: (x, y) => {
          element.current!.style.transform = `translate(${x}px, ${y}px) translate(${-right * 100}%, ${-down * 100}%)`;
        },
      }),
    [stage, latitude, longitude, right, down],
  );
  return (
    <div className={css.pin} ref={element}>
      {children}
    </div>
  );
}

/** The card that names where a ride begins or ends. */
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
  const stage = useStage();
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const label = element.current!;
    let height = 0;
    return stage.stand({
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
  }, [stage, latitude, longitude, centred]);
  return (
    <div className={css.label} ref={element} data-depart={isDepart}>
      <TextOnMarkVTC placeName={placeName} isDepart={isDepart} />
    </div>
  );
}

interface DriverMarkerProps {
  at: Place;
  /** Degrees from north. */
  heading: number;
  /** The class of the vehicle, such as "ZEM". */
  kind?: string | undefined;
  /** Called each time the vehicle has come to rest. */
  onRest?: () => void;
}

interface Glide {
  place: Place;
  heading: number;
  /** Where it begins: how far from the place, in px, and heading where. */
  x: number;
  y: number;
  from: number;
  animation?: Animation;
}

/** The glide to a new place from where the last one has come so far; none where it could hardly be seen, or is too far. */
function glideTo(stage: Stage, place: Place, heading: number, last?: Glide): Glide {
  const way = last && stage.way(last.place, place);
  if (!way) return { place, heading, x: 0, y: 0, from: heading };
  const left = 1 - (last.animation?.effect?.getComputedTiming().progress ?? 1);
  const from = last.heading - (last.heading - last.from) * left;
  return { place, heading: turned(from, heading), x: last.x * left - way.x, y: last.y * left - way.y, from };
}
/** Each glide keeps the phone's screen busy for a while. */
const isSeen = ({ x, y, from, heading }: Glide) => {
  const way = Math.hypot(x, y);
  return way < 300 && (way > 2 || Math.abs(heading - from) > 5);
};

/** The driver's vehicle: glides from one position to the next, and turns the shorter way. */
export function DriverMarker({ at, heading, kind, onRest }: DriverMarkerProps) {
  const stage = useStage();
  const vehicle = useRef<HTMLDivElement>(null);
  const glide = useRef<Glide>(undefined);
  const { latitude, longitude } = at;
  const rested = useRef(onRest);
  useEffect(() => void (rested.current = onRest));
  useEffect(() => {
    const place = { latitude, longitude };
    const last = glide.current;
    const next = (glide.current = glideTo(stage, place, heading, last));
    vehicle.current!.style.transform = `rotate(${next.heading}deg)`;
    last?.animation?.cancel();
    if (!isSeen(next)) {
      if (last) rested.current?.();
      return;
    }
    next.animation = vehicle.current!.animate(
      [
        { transform: `translate(${next.x}px, ${next.y}px) rotate(${next.from}deg)` },
        { transform: `translate(0, 0) rotate(${next.heading}deg)` },
      ],
      { duration: 500, easing: 'ease-out' },
    );
    next.animation.onfinish = () => rested.current?.();
  }, [stage, latitude, longitude, heading]);
  return (
    <Pin at={at} anchor={[0.5, 0.5]}>
      <div className={css.driver} ref={vehicle}>
        <VehicleAbove kind={kind} />
      </div>
    </Pin>
  );
}
