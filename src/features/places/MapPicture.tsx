// A small piece of town with a place marker, for a search that has not begun.
export const MapPicture = ({ className }: { className?: string | undefined }) => (
  <svg className={className} viewBox="0 0 240 180" aria-hidden>
    <rect x="20" y="34" width="200" height="130" rx="22" fill="#e5f4eb" />
    <path d="M20 118c40-22 60 4 98-10s58-40 102-34v68a22 22 0 0 1-22 22H42a22 22 0 0 1-22-22Z" fill="#cfe4f2" />
    <g fill="none" stroke="#fff" strokeLinecap="round" strokeWidth="9">
      <path d="M24 70 216 52M62 38l22 122M158 38l-16 122M24 138l190-12" />
    </g>
    <path
      d="M29 70 73 66l14 72 54-3"
      fill="none"
      stroke="#fabb00"
      strokeWidth="4"
      strokeDasharray="2 8"
      strokeLinecap="round"
    />
    <g fill="#b7dfc6">
      <rect x="92" y="74" width="26" height="18" rx="5" />
      <rect x="170" y="74" width="30" height="22" rx="5" />
      <rect x="34" y="86" width="24" height="18" rx="5" />
    </g>
    <ellipse cx="146" cy="136" rx="20" ry="6" fill="#30313f" opacity="0.16" />
    <path d="M146 134c-20-24-34-38-34-58a34 34 0 0 1 68 0c0 20-14 34-34 58Z" fill="#00983a" />
    <circle cx="146" cy="76" r="14" fill="#fff" />
  </svg>
);
