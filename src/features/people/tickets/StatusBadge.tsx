// How far the support is with a ticket; whatever the platform calls it else counts as closed.
import css from './StatusBadge.module.css';

const statuses: Record<string, string> = { open: 'Ouverte', in_progress: 'Traitement', resolved: 'Résolue' };

export const StatusBadge = ({ status = '' }: { status: string | undefined }) => (
  <span className={css.badge} data-status={status}>
    {statuses[status] ?? 'Fermée'}
  </span>
);
