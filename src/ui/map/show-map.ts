// Shows the map in the box of a screen that is in front, lets the camera move it, and gives it back.
import type { Map as MapView } from 'maplibre-gl';
import type { Camera, Move, View } from '../../flow/camera';
import { firstPicture } from '../../lib/first-picture';
import { parseHtmlString } from '../../lib/html-text';
import { clock } from '../../phone/clock';
import { screenPicture } from '../../phone/screen-picture';
import { viewOfAll } from './geometry';
import type * as Maps from './maps';
import { followOwnLook } from './own-look';
import { degrees } from './map-content';
import type { MapContent } from './map-content';

/** The library's zoom begins with a world 512 px wide. */
const ZOOM = 1;
const read = (map: MapView): View => {
  const { lat, lng } = map.getCenter();
  const centre = { latitude: lat, longitude: lng };
  return { centre, zoom: map.getZoom() + ZOOM, bearing: map.getBearing(), tilt: map.getPitch() };
};
const write = ({ centre, zoom, bearing, tilt }: View) => ({
  center: degrees(centre),
  zoom: zoom - ZOOM,
  bearing,
  pitch: tilt,
});

export function fitMap({ map, use: { top, bottom, turns } }: MapContent): void {
  if (!map) return;
  const { clientWidth, clientHeight } = map.getContainer();
  const canvas = map.getCanvas();
  const isResized = canvas.clientWidth !== clientWidth || canvas.clientHeight !== clientHeight;
  if (isResized) map.resize();
  const padding = { top: top * clientHeight, bottom: bottom * clientHeight, left: 0, right: 0 };
  const now = map.getPadding();
  // Setting it counts as a move.
  if (now.top !== padding.top || now.bottom !== padding.bottom) map.setPadding(padding);
  // A canvas of a new size is empty.
  if (isResized) map.redraw();
  for (const gesture of [map.dragRotate, map.touchPitch]) gesture[turns ? 'enable' : 'disable']();
  for (const gesture of [map.touchZoomRotate, map.keyboard]) gesture[turns ? 'enableRotation' : 'disableRotation']();
}

/** How far from the middle a place may go that is kept in sight: a share of the width and height that nothing covers. */
const MIDDLE = 1 / 3;

/** Moves a map as its camera was told. */
function carryOut(map: MapView, move: Move, content: MapContent, isAtOnce: boolean): void {
  // The driver's fingers come first.
  if (map.dragPan.isActive() || map.touchZoomRotate.isActive()) return;
  const { clientWidth: width, clientHeight: height } = map.getContainer();
  const now = read(map);
  let view = now;
  const free = height * (1 - content.use.top - content.use.bottom);
  if ('kept' in move) {
    const { kept: centre, zoom } = move;
    const { x, y } = content.pixelsBetween(now.centre, centre)!;
    if (!zoom && Math.abs(x) < width * MIDDLE && Math.abs(y) < free * MIDDLE) return;
    view = { ...now, centre, zoom: zoom ?? now.zoom };
  } else if (!('places' in move)) view = move;
  else if (move.places.length) {
    const margin = { x: move.margin, y: Math.max(move.margin, content.labelHeight) };
    view = { ...viewOfAll(move.places, width, free, margin), bearing: 0, tilt: 0 };
  }
  const { x, y } = content.pixelsBetween(now.centre, view.centre)!;
  const way = Math.hypot(x, y);
  const isTurned =
    Math.abs(view.zoom - now.zoom) + Math.abs(view.bearing - now.bearing) + Math.abs(view.tilt - now.tilt);
  // Following a position, most steps are too short to be seen: each further frame would cost the phone its battery.
  if (isTurned < 0.01 && way < 1) return;
  const isStep = isTurned < 0.01 && way < 16;
  if (isAtOnce || isStep || way > 3 * width) map.jumpTo(write(view));
  // Each further frame is the whole map drawn anew: a short way takes less time.
  else map.easeTo({ ...write(view), duration: isTurned < 0.01 ? Math.min(1.5 * way, 300) : 600 });
}

/** The map as it looks now, to stand in for it. */
function pictureOf(map: MapView): HTMLCanvasElement {
  const { width, height } = map.getCanvas();
  const picture = Object.assign(document.createElement('canvas'), { width, height });
  // A map's pixels can be read only right after it was drawn.
  map.redraw();
  picture.getContext('2d')!.drawImage(map.getCanvas(), 0, 0);
  return picture;
}

/** Lays a picture of the map over it as long as the screen is copied, which would leave the map white. */
function standIn(map: MapView): () => void {
  const canvas = map.getCanvas();
  const picture = pictureOf(map);
  picture.className = canvas.className;
  picture.style.cssText = canvas.style.cssText;
  canvas.after(picture);
  return () => picture.remove();
}

/** Once the browser has shown what has changed. */
const whenPainted = (run: () => void) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(run)));

const creditOf = (map: MapView): string => {
  const credits = Object.keys(map.getStyle().sources).map(id => map.getSource(id)?.attribution);
  return parseHtmlString([...new Set(credits.filter(Boolean))].join(' '));
};

/**
 * Brings the map into a box, which tells in `data-map` when nothing is missing on it any more. The answer takes it away
 * and leaves a picture of it behind.
 */
export function showMap(maps: typeof Maps, box: HTMLElement, content: MapContent, camera: Camera): () => void {
  const map = maps.borrowMap(box);
  map.jumpTo(write(camera.view));
  content.enter(map);
  fitMap(content);
  let isAtOnce = true;
  let kept: Move | undefined;
  const look = followOwnLook(map, () => kept && carryOut(map, kept, content, false));
  camera.connect(move => {
    // The closer look is for the beginning.
    kept = 'kept' in move ? { kept: move.kept } : undefined;
    if (!kept || !look.isOn()) carryOut(map, move, content, isAtOnce);
  });
  isAtOnce = false;

  // The picture stands until the map looks like it again, or is moved.
  const reveal = () => box.querySelector(':scope > canvas')?.remove();
  let isOver = false;
  let soon = () => {};
  const draw = () => {
    soon();
    if (isOver) return;
    // One that takes long is shown as far as it has come.
    box.dataset.map ??= 'coming';
    maps.complete(map);
    content.drawAll();
    box.dataset.credit = creditOf(map);
  };
  // A new map shows its ground before anything is drawn on it, unless that takes long.
  const styled = () => {
    soon();
    if (maps.isWhole(map)) draw();
    else soon = clock.after(2000, draw);
  };
  const loaded = () => {
    if (!map.loaded()) return;
    map.off('render', loaded);
    reveal();
    box.dataset.map = 'loaded';
    whenPainted(() => {
      if (!maps.isWhole(map)) draw();
      firstPicture.complete();
    });
  };
  if (maps.hasStyle(map)) styled();
  map.on('style.load', styled);
  const turn = () => {
    box.style.setProperty('--bearing', `${-map.getBearing()}deg`);
    box.toggleAttribute('data-turned', Math.abs(map.getBearing()) + map.getPitch() > 0.5);
  };
  turn();
  const size = new ResizeObserver(() => fitMap(content));
  size.observe(box);
  map.once('movestart', reveal);
  // It may still be moving then.
  map.on('render', loaded);
  map.on('move', turn);
  map.triggerRepaint();
  const forget = screenPicture.standIn(() => standIn(map));

  return () => {
    isOver = true;
    soon();
    map.off('style.load', styled);
    forget();
    look.forget();
    size.disconnect();
    map.off('movestart', reveal);
    map.off('render', loaded);
    map.off('move', turn);
    reveal();
    box.append(pictureOf(map), content.ground);
    delete box.dataset.map;
    content.leave();
    camera.disconnect(read(map));
    maps.returnMap(map);
  };
}
