// What stands in for a screen's content while it is fetched, when that failed, and when there is none.
import { CircleAlert } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Retry } from '../fields/Retry';
import css from './Outcome.module.css';
import { Spinner } from './Spinner';

export const Loading = observer(() => (
  <div className={css.outcome} role="progressbar" aria-label={t('Chargement')}>
    <Spinner size={44} isSilent />
  </div>
));

interface FailedProps {
  /** Whether a red sign stands above the words. */
  hasSign?: boolean;
  text?: string;
  again?: string;
  retry: () => void;
}
export const Failed = observer(({ hasSign, text, again, retry }: FailedProps) => (
  <div className={css.outcome} role="alert">
    {hasSign && <CircleAlert className={css.fault} aria-hidden />}
    <p>{text ?? t('Une erreur est survenue.')}</p>
    <Retry label={again} onClick={retry} />
  </div>
));

export const Empty = ({ title, text }: { title?: string; text: string }) => (
  <div className={css.outcome}>
    <svg viewBox="0 0 100 100" aria-hidden>
      <ellipse cx="50" cy="88" rx="38" ry="5" fill="#30313f" opacity="0.08" />
      <path d="M18 44 50 56l32-12v30L50 88 18 74Z" fill="#d9efe1" />
      <path d="M50 56v32l32-14V44Z" fill="#bfe4cc" />
      <path d="M18 44 50 32l32 12-32 12Z" fill="#8fcda5" />
      <path
        d="M18 44 7 55l32 12 11-11Zm64 0 11 11-32 12-11-11Z"
        fill="#e5f4eb"
        stroke="#bfe4cc"
        strokeLinejoin="round"
      />
      <path
        d="M50 26c0-9 12-9 12-2s-9 5-8-3 8-11 14-9"
        fill="none"
        stroke="#00983a"
        strokeWidth="2"
        strokeLinecap="round"
        strokeDasharray="3 4"
      />
    </svg>
    {title && <h2>{title}</h2>}
    <p>{text}</p>
  </div>
);
