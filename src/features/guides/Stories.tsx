// Plays pictures one after the other over the whole screen: hold to look longer, tap to go on or back, swipe to turn.
import { X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useLayoutEffect, useRef } from 'react';
import type { CSSProperties, PointerEvent } from 'react';
import { t } from '../../lib/translation';
import { Retry } from '../../ui/fields/Retry';
import { useOwnState, usePage } from '../../ui/pages/Frame';
import css from './Stories.module.css';
import { _StoriesState } from './Stories.state';

type Place = _StoriesState['now'];
interface Part {
  state: _StoriesState;
  place: Place;
}

/** The segment of the picture that is on: it fills while the picture's time runs. */
const Time = observer(({ state, place }: Part) => {
  const page = usePage();
  const bar = useRef<HTMLElement>(null);
  const time = useRef<Animation>(undefined);
  useEffect(() => {
    // Not a style: phones that are told to move little would skip the pictures.
    const filling = bar.current!.animate({ transform: ['scaleX(0)', 'none'] }, { duration: 5000, fill: 'both' });
    filling.pause();
    filling.onfinish = state.forward;
    time.current = filling;
    return () => filling.cancel();
  }, [state, place]);
  const runs = state.runs && state.now === place && !page.resting;
  useEffect(() => {
    if (runs) time.current!.play();
    else time.current!.pause();
  }, [runs, place]);
  return <i ref={bar} />;
});

const Picture = observer(({ state, address, index }: { state: _StoriesState; address: string; index: number }) =>
  state.missing.has(index) ? (
    <div className={css.missing} onPointerDown={event => event.stopPropagation()}>
      <p>{t("Cette image n'a pas pu être chargée. Vérifiez votre connexion.")}</p>
      <Retry onClick={state.retry} />
    </div>
  ) : (
    <img
      src={address}
      alt=""
      decoding="sync"
      draggable={false}
      onLoad={() => state.load(index)}
      onError={() => state.miss(index)}
    />
  ),
);

const Page = observer(({ state, place, pictures }: Part & { pictures: readonly string[] }) => {
  const { now, over, loaded } = state;
  const isOver = over && place === now;
  return (
    <div className={css.page} style={{ '--place': place.page - now.page } as CSSProperties}>
      {pictures.map((address, index) => {
        const isOn = index === place.picture;
        // Each comes over the network when it is on, and the one after it meanwhile.
        const isWanted = isOn || loaded.has(index) || (index === place.picture + 1 && loaded.has(place.picture));
        return (
          <div key={address} className={css.picture} hidden={!isOn}>
            {isWanted && <Picture state={state} address={address} index={index} />}
          </div>
        );
      })}
      <div className={css.bar}>
        {pictures.map((address, index) => (
          <span key={address} data-finished={index < place.picture || isOver || undefined}>
            {index === place.picture && !isOver && <Time state={state} place={place} />}
          </span>
        ))}
      </div>
    </div>
  );
});

export const Stories = observer(({ pictures }: { pictures: readonly string[] }) => {
  const state = useOwnState(_StoriesState, usePage(), pictures.length);
  const box = useRef<HTMLDivElement>(null);
  const { now, coming, carried, target } = state;

  useLayoutEffect(() => {
    if (target === undefined) return;
    const steps = { '--turn': [state.carried, target] };
    const turning = box.current!.animate(steps, { duration: 500, easing: 'ease', fill: 'forwards' });
    turning.onfinish = state.settle;
    return () => turning.cancel();
  }, [state, target]);

  const place = (event: PointerEvent) => {
    const { left, width } = box.current!.getBoundingClientRect();
    return (event.clientX - left) / width;
  };
  return (
    <div
      ref={box}
      className={css.viewer}
      style={{ '--turn': carried } as CSSProperties}
      onPointerDown={event => {
        if (!event.isPrimary) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        state.press(place(event), event.timeStamp);
      }}
      onPointerMove={event => event.isPrimary && state.move(place(event))}
      onPointerUp={event => event.isPrimary && state.lift(place(event), event.timeStamp)}
      onPointerCancel={state.drop}
      onContextMenu={event => event.preventDefault()}
    >
      {[now, coming].map(place => place && <Page key={place.page} state={state} place={place} pictures={pictures} />)}
      <button
        type="button"
        className={css.close}
        aria-label={t('Fermer')}
        onPointerDown={event => event.stopPropagation()}
        onClick={state.close}
      >
        <X aria-hidden />
      </button>
    </div>
  );
});
