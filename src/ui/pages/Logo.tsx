// The platform's sign: a K whose leg is a road, on a place marker.
export const Logo = ({ className, white = false }: { className?: string; white?: boolean }) => (
  <svg className={className} viewBox="0 0 64 64" role="img" aria-label="Kavindo">
    <path d="M32 62C20 49 8 40 8 26a24 24 0 0 1 48 0c0 14-12 23-24 36Z" fill={white ? '#fff' : '#00983a'} />
    <g fill="none" stroke={white ? '#00983a' : '#fff'} strokeWidth="7" strokeLinecap="round" strokeLinejoin="round">
      <path d="M23 13v26M42 13 26 27l17 13" />
    </g>
    <path d="m28.5 29 13 10" fill="none" stroke="#fabb00" strokeWidth="1.8" strokeDasharray="3 2.6" />
  </svg>
);
