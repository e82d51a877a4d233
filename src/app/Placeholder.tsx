// Stands in for a screen that is not built yet: its title, and a button for each way of closing it.
import { nav, type ScreenName } from '../flow/navigator';
import type { Page } from '../flow/page';
import { t } from '../lib/translation';
import type { Label } from '../lib/translation';
import { Button } from '../ui/fields/Button';
import { TopBar } from '../ui/pages/TopBar';
import css from './Placeholder.module.css';
import { screens } from './screens';

export function Placeholder({ page }: { page: Page<ScreenName> }) {
  const row = screens[page.name];
  if (!('later' in row)) return null;
  const ways = Object.entries(row.later) as [Label, never][];
  return (
    <main className={css.page}>
      {!page.host && <TopBar title={t(row.title)} />}
      <div className={css.middle}>
        <p>{t('Cet écran arrive bientôt.')}</p>
        {ways.map(([label, result]) => (
          <Button key={label} onClick={() => nav.close(page, result)}>
            {t(label)}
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
