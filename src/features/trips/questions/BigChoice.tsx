// A large card that answers a question by one tap; a locked one says by its tap what it wants first.
import { ChevronRight, Lock } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { IconTile } from '../../../ui/cards/IconTile';
import css from './BigChoice.module.css';
import { ColoredCorner } from './ColoredCorner';

interface Props {
  icon: LucideIcon;
  title: string;
  text: string;
  /** The answer that was given before. */
  isChosen: boolean;
  isLocked?: boolean;
  onClick: () => void;
}

export function BigChoice({ icon, title, text, isChosen, isLocked = false, onClick }: Props) {
  const card = (
    <button type="button" className={css.card} data-locked={isLocked} aria-pressed={isChosen} onClick={onClick}>
      <IconTile icon={icon} size={60} />
      <span className={css.words}>
        <b>{title}</b>
        {text}
      </span>
      <ChevronRight aria-hidden />
    </button>
  );
  return isLocked ? <ColoredCorner icon={Lock}>{card}</ColoredCorner> : card;
}
