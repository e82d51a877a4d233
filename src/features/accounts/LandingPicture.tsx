// The welcome picture: a zem and his passenger on the road along the lagoon.
import css from './LandingPicture.module.css';
import { Palm } from './Palm';

const Wheel = ({ x }: { x: number }) => (
  <g fill="#22232e">
    <circle cx={x} cy="290" r="22" />
    <circle cx={x} cy="290" r="13" fill="#e3e5ee" />
    <circle cx={x} cy="290" r="4" />
  </g>
);

const Riders = () => (
  <g transform="translate(-22 -47) scale(1.15)">
    <ellipse cx="204" cy="312" rx="88" ry="4" fill="#000" opacity=".2" />
    <g fill="none" strokeLinecap="round" strokeLinejoin="round">
      <path d="M150 290L196 292 236 246" stroke="#8b8fa3" strokeWidth="6" />
      <path d="M234 234L256 290M186 300H136" stroke="#c9ccd8" strokeWidth="6" />
      <path d="M234 234L222 222" stroke="#30313f" strokeWidth="5" />
    </g>
    <path d="M178 270h36l4 16q-6 12-18 12h-14q-10 0-12-12Z" fill="#8b8fa3" />
    <path d="M196 252q6-14 24-14h14l6 12q-8 18-26 20h-18Z" fill="#00983a" />
    <path d="M126 250q4-6 14-4l56 6q6 2 4 10l-8 6h-42q-16-2-24-18Z" fill="#30313f" />
    <path d="M236 236q10-2 12 8l-9 5Z" fill="#ffd166" />
    <Wheel x={150} />
    <Wheel x={256} />
    <path d="M124 266q20-10 40 10l-6 4q-14-12-32-8ZM236 270q20-10 42 6l-5 4q-16-8-36-4Z" fill="#00983a" />

    <path d="M176 262L172 284" stroke="#6f4327" strokeWidth="8" strokeLinecap="round" />
    <path d="M169 290h11" stroke="#fff" strokeWidth="6" strokeLinecap="round" />
    <path d="M142 198q9-9 20-2l7 34q16 8 20 26-2 14-18 14-6-10-18-10-14 2-18-12 0-26 7-50Z" fill="#e4572e" />
    <g fill="#ffd166">
      <circle cx="151" cy="210" r="3.4" />
      <circle cx="160" cy="223" r="3.4" />
      <circle cx="146" cy="230" r="3.4" />
      <circle cx="158" cy="243" r="3.4" />
      <circle cx="143" cy="248" r="3" />
      <circle cx="173" cy="256" r="3.4" />
    </g>

    <path
      d="M186 246L216 258 209 288"
      fill="none"
      stroke="#2b4a7f"
      strokeWidth="14"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <path d="M207 293h12" stroke="#22232e" strokeWidth="8" strokeLinecap="round" />
    <path d="M178 192q14-8 24 2l4 20-6 38q-12 6-26 0l-2-28Z" fill="#fabb00" />
    <path d="M173 228l31-4-2 10-30 4Z" fill="#00983a" />
    <path
      d="M195 202L210 224 222 222"
      fill="none"
      stroke="#f0ad00"
      strokeWidth="11"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <path d="M214 224L226 222" stroke="#5a3520" strokeWidth="8" strokeLinecap="round" />

    <path
      d="M156 206L168 226 186 226"
      fill="none"
      stroke="#6f4327"
      strokeWidth="8"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <path d="M150 186h9v13h-9Z" fill="#6f4327" />
    <circle cx="156" cy="176" r="13" fill="#6f4327" />
    <path d="M141 178a15 15 0 0 1 29-6l-2 4-16 2-2 8q-8 0-9-8Z" fill="#2f6fb0" />
    <path d="M163 183q4 1 5-2" stroke="#fff" strokeWidth="1.8" fill="none" strokeLinecap="round" />
    <path d="M187 180h10v14h-10Z" fill="#5a3520" />
    <circle cx="195" cy="170" r="14" fill="#5a3520" />
    <path d="M179 172a17 17 0 0 1 33-7l3 5-21 3-4 9q-10 0-11-10Z" fill="#00983a" />
    <path d="M202 178q4 1 6-2" stroke="#fff" strokeWidth="2" fill="none" strokeLinecap="round" />
  </g>
);

export const LandingPicture = ({ className }: { className?: string }) => (
  <svg className={className} viewBox="0 0 412 330" preserveAspectRatio="xMidYMax slice" aria-hidden>
    <circle cx="306" cy="84" r="38" fill="#ffd97a" />
    <path
      d="M40 78q2-12 15-12 5-12 18-10 10 2 12 11 12 0 13 11ZM206 44q2-9 12-9 4-9 14-7 8 1 9 8 10 0 11 8Z"
      fill="#e9f2ee"
    />
    <path
      d="M0 168q22-12 44-7 18-14 44-5 26-10 50 0 30-7 52 2 26-12 56-2 22-8 48 0 24-12 50-4 30-10 68 2v26H0Z"
      fill="#bfe0cb"
    />
    <path d="M0 176h412v84H0Z" fill="#a9d8e6" />
    <path d="M272 181h68v5h-68ZM282 191h54v5h-54ZM268 236h40v5h-40Z" fill="#ffe9b5" />
    <path
      d="M18 212h30M150 204h22M178 190h30M352 200h40M20 238h44"
      stroke="#fff"
      strokeWidth="3"
      strokeLinecap="round"
      opacity=".7"
    />
    <g transform="translate(18)">
      <path d="M44 184v22M58 184v22M72 184v22M86 186v16M98 186v16M110 186v16" stroke="#8a5a33" strokeWidth="3" />
      <path d="M42 166h32v20H42Z" fill="#e8b877" />
      <path d="M84 170h28v18H84Z" fill="#dfa762" />
      <path d="M36 168l22-20 22 20ZM79 172l19-17 19 17Z" fill="#a8683a" />
      <path d="M54 172h9v14h-9ZM94 175h8v13h-8Z" fill="#7d4b28" />
    </g>
    <g transform="translate(8 -6)">
      <path d="M296 222q26 8 62-2-6 14-30 14-24 0-32-12Z" fill="#8a4f2a" />
      <path d="M320 224l1-16q0-5 5-5t5 5l1 17Z" fill="#be1622" />
      <circle cx="326" cy="198" r="5" fill="#5f3a22" />
      <path d="M316 197q10-9 20 0Z" fill="#e3b35c" />
      <path d="M331 209l17 29" stroke="#6b4226" strokeWidth="2.4" strokeLinecap="round" />
    </g>
    <path d="M0 250q60-8 130-2 90 6 160-2 60-6 122 2v20H0Z" fill="#f3dba0" />
    <path d="M0 262h412v68H0Z" fill="#656980" />
    <path d="M0 262h412v6H0Z" fill="#efe8d6" />
    <path d="M-8 321H420" stroke="#fff" strokeWidth="4" strokeDasharray="34 26" opacity=".8" />

    <Palm x={384} y={136} trunk="#a9713f" leaves="#1f9a4d" />
    <path d="M374 143a5 5 0 1 1 10 0 5 5 0 1 1-10 0M385 145a5 5 0 1 1 10 0 5 5 0 1 1-10 0" fill="#7a4b26" />
    <Palm x={8} y={182} size={0.65} trunk="#b98250" leaves="#27a857" />
    <g className={css.riders}>
      <Riders />
    </g>
  </svg>
);
