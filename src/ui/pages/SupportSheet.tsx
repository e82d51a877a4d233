// The ways to reach the platform's support, on a sheet that any page can open.
import { Phone } from 'lucide-react';
import type { ReactNode } from 'react';
import { siTelegram, siWhatsapp } from 'simple-icons';
import { settings } from '../../lib/settings';
import { callNumber, openTelegram, openWhatsApp } from '../../services/contact';
import { BottomSheet } from './BottomSheet';
import { Brand } from './Brand';
import { SheetHead } from './SheetHead';
import css from './SupportSheet.module.css';

interface Channel {
  label: string;
  picture: ReactNode;
  colour: string;
  open: () => void;
}
const channels: Channel[] = [
  { label: 'WhatsApp', picture: <Brand path={siWhatsapp.path} />, colour: '#128c4b', open: openWhatsApp },
  { label: 'Telegram', picture: <Brand path={siTelegram.path} />, colour: '#1c82b8', open: openTelegram },
  {
    label: 'Appel',
    picture: <Phone aria-hidden />,
    colour: 'var(--dark)',
    open: () => callNumber(settings.supportPhone),
  },
];

export const SupportSheet = ({ onClose }: { onClose: () => void }) => (
  <BottomSheet onClose={onClose} label="Choisissez votre canal">
    <SheetHead title="Choisissez votre canal" onClose={onClose} />
    <SupportComponent onChosen={onClose} />
  </BottomSheet>
);

const SupportComponent = ({ onChosen }: { onChosen: () => void }) => (
  <div className={css.channels}>
    {channels.map(({ label, picture, colour, open }) => (
      <button
        key={label}
        type="button"
        onClick={() => {
          onChosen();
          open();
        }}
      >
        <span className={css.picture} style={{ background: colour }}>
          {picture}
        </span>
        {label}
      </button>
    ))}
  </div>
);
