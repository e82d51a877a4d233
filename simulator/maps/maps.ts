// Answers for the map platform, the reverse geocoder and the translation service, under the paths of their settings.
import { findPlaces, placeDetails, reverseGeocode, suggestions } from './addresses';
import { directions, distanceMatrix } from './directions';
import type { Point } from './geometry';
import { picture, readPins } from './picture';
import { toEnglish } from './translation';

/** A pair of degrees, or the name of a place. */
function readPoint(text: string): Point | undefined {
  const pair = /^\s*(-?[\d.]+)\s*,\s*(-?[\d.]+)\s*$/.exec(text);
  if (!pair) return findPlaces(text, 1)[0];
  const [lat, lng] = [Number(pair[1]), Number(pair[2])];
  return Math.abs(lat) <= 90 && Math.abs(lng) <= 180 ? { lat, lng } : undefined;
}

/** All places of a list such as "6.37,2.39|6.36,2.41", or none when one of them cannot be read. */
function readPoints(text: string | null): Point[] | undefined {
  const points = (text ?? '').split('|').map(readPoint);
  return points.every(point => point !== undefined) ? points : undefined;
}

const refused = (status: string, message: string) => Response.json({ error_message: message, status });

function directionsReply(query: URLSearchParams): Response {
  const ends = [query.get('origin') ?? '', query.get('destination') ?? ''].map(readPoint);
  const waypoints = query
    .get('waypoints')
    ?.replace(/^optimize:\w+\|/, '')
    .replaceAll('via:', '');
  const stops = waypoints ? readPoints(waypoints) : [];
  if (!ends[0] || !ends[1] || !stops)
    return Response.json({
      routes: [],
      error_message: 'origin, destination and waypoints must be places',
      status: 'INVALID_REQUEST',
    });
  return Response.json(directions([ends[0], ...stops, ends[1]], query.get('alternatives') === 'true'));
}

function pictureReply(query: URLSearchParams): Response {
  const [, width, height] = (/^(\d+)x(\d+)$/.exec(query.get('size') ?? '') ?? []).map(Number);
  const pins = query.getAll('markers').flatMap(readPins);
  if (!width || !height || width > 2048 || height > 2048 || pins.length === 0)
    return new Response('size and markers are needed, such as size=255x138&markers=6.37,2.39', { status: 400 });
  const scale = Math.min(4, Math.max(1, Number(query.get('scale')) || 1));
  return new Response(picture(pins, width, height, scale), {
    headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'public, max-age=86400' },
  });
}

async function translationReply(request: Request): Promise<Response> {
  const { q } = (await request.json().catch(() => ({}))) as { q?: unknown };
  if (typeof q !== 'string') return Response.json({ error: 'q must be a text' }, { status: 400 });
  return Response.json({ translatedText: toEnglish(q) });
}

export function createMaps() {
  /** None for a path that belongs to somebody else. */
  async function handle(request: Request): Promise<Response | undefined> {
    const { pathname, searchParams: query } = new URL(request.url);
    switch (`${request.method} ${pathname}`) {
      case 'GET /maps/api/directions/json':
        return directionsReply(query);
      case 'GET /maps/api/distancematrix/json': {
        const [origins, destinations] = [readPoints(query.get('origins')), readPoints(query.get('destinations'))];
        if (!origins || !destinations) return refused('INVALID_REQUEST', 'origins and destinations must be places');
        return Response.json(distanceMatrix(origins, destinations));
      }
      case 'GET /maps/api/place/autocomplete/json':
        return Response.json(suggestions(query.get('input') ?? ''));
      case 'GET /maps/api/place/details/json':
        return Response.json(placeDetails(query.get('place_id') ?? ''));
      case 'GET /maps/api/staticmap':
        return pictureReply(query);
      case 'GET /geocoding/photon/reverse': {
        const point = readPoint(`${query.get('lat')},${query.get('lon')}`);
        return point
          ? Response.json(reverseGeocode(point))
          : Response.json({ message: 'lat and lon must be degrees' }, { status: 400 });
      }
      case 'POST /translation/translate':
        return translationReply(request);
      default:
        return undefined;
    }
  }
  return { handle };
}
