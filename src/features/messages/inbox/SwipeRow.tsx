// A row of the inbox: drawn aside, it shows the button that puts it away.
import { Archive } from 'lucide-react';
import { useRef, type ReactNode } from 'react';
import { t } from '../../../lib/translation';
import { countAsNew } from '../../../ui/pages/second-tap';
import css from './SwipeRow.module.css';

interface Props {
  onOpen: () => void;
  onArchive: () => void;
  isNew?: boolean;
  children: ReactNode;
}

export function SwipeRow({ onOpen, onArchive, isNew = false, children }: Props) {
  const row = useRef<HTMLDivElement>(null);
  const archive = () => {
    row.current!.scrollTo({ left: 0, behavior: 'smooth' });
    // The next row comes up in its place.
    countAsNew(row.current!.closest('ul')!);
    onArchive();
  };
  return (
    <li>
      <div ref={row} className={css.row} data-new={isNew || undefined}>
        <button type="button" className={css.content} onClick={onOpen}>
          {children}
        </button>
        <button type="button" className={css.archive} aria-label={t('Archiver')} onClick={archive}>
          <Archive aria-hidden />
        </button>
      </div>
    </li>
  );
}
