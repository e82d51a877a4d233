// A vehicle seen from above, with a white rim that lifts it off the map.
import { vehicleAbove } from './vehicles';

export function VehicleAbove({ kind }: { kind?: string | undefined }) {
  const shapes = vehicleAbove(kind);
  return (
    <svg viewBox="0 0 48 48" aria-hidden>
      <path
        d={shapes.map(([path]) => path).join('')}
        fill="#fff"
        stroke="#fff"
        strokeWidth="3"
        strokeLinejoin="round"
      />
      {shapes.map(([path, colour]) => (
        <path key={path} d={path} fill={colour} />
      ))}
    </svg>
  );
}
