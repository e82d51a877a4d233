// One line of a checklist in a dialog: what the platform asks for, and how far it has come.
import { CircleCheck, CircleX, Clock, FileCheck2, FileClock, FileX2 } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { translation } from '../../lib/translation';
import css from './InfoItem.module.css';

const icons: Record<string, [LucideIcon, LucideIcon]> = {
  rejected: [CircleX, FileX2],
  pending: [Clock, FileClock],
};

/** Any status but "rejected" and "pending" stands for what is done. */
export const InfoItem = observer(({ label, status }: { label: string; status: string }) => {
  const [Icon, Picture] = icons[status] ?? [CircleCheck, FileCheck2];
  return (
    <div className={css.item} data-status={status}>
      <Icon aria-hidden />
      <span>{translation.find(label)}</span>
      <Picture aria-hidden />
    </div>
  );
});
