// The menu of the picture guides.
import { ChevronRight } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { IconTile } from '../../ui/cards/IconTile';
import { TopBar } from '../../ui/pages/TopBar';
import { guides } from './guides';
import type { GuideName } from './guides';
import css from './HowItWorks.module.css';

const offered = Object.keys(guides) as GuideName[];

const _buildMenuItem = (name: GuideName) => {
  const { topic, icon: Icon } = guides[name];
  return (
    <li key={name}>
      <button type="button" onClick={() => void nav.push('GuidePage', { guide: name })}>
        <IconTile icon={Icon} size={48} />
        {t(topic)}
        <ChevronRight aria-hidden />
      </button>
    </li>
  );
};

export default observer(() => (
  <main>
    <TopBar title={t('Comment ça marche')} isShining />
    <ul className={css.topics}>{offered.map(_buildMenuItem)}</ul>
  </main>
));
