// The sign of another platform, in one colour.
export const Brand = ({ path, colour = 'currentColor' }: { path: string; colour?: string }) => (
  <svg viewBox="0 0 24 24" fill={colour} aria-hidden>
    <path d={path} />
  </svg>
);
