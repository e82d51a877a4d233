// Stands in for a screen that is not built yet: its name, and a button for each way of closing it.
import { nav, type ScreenName } from '../flow/navigator';
import type { Page } from '../flow/page';
import { t } from '../lib/translation';
import { Button } from '../ui/Button';
import { TopBar } from '../ui/TopBar';
import css from './Placeholder.module.css';
import { screens } from './screens';

export function Placeholder({ page }: { page: Page<ScreenName> }) {
  const row = screens[page.name];
  const ways = 'later' in row ? (Object.entries(row.later) as [string, never][]) : [];
  return (
    <main className={css.page}>
      {!page.host && <TopBar title={page.name} />}
      <div className={css.middle}>
        <p>{t('Cet écran arrive bientôt.')}</p>
        {page.host && <strong>{page.name}</strong>}
        {ways.map(([label, result]) => (
          <Button key={label} onClick={() => nav.close(page, result)}>
            {label}
          </Button>
        ))}
        {!page.host && (
          <Button look="plain" onClick={() => nav.close(page)}>
            {t('Retour')}
          </Button>
        )}
      </div>
    </main>
  );
}
