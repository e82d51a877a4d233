// The menu of the picture guides.
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Entries, Entry } from '../../ui/cards/Entries';
import { TopBar } from '../../ui/pages/TopBar';
import { guides } from './guides';
import type { GuideName } from './guides';

const offered = Object.keys(guides) as GuideName[];

const _buildMenuItem = (name: GuideName) => {
  const { topic, icon } = guides[name];
  return <Entry key={name} icon={icon} title={t(topic)} onClick={() => void nav.push('GuidePage', { guide: name })} />;
};

export default observer(() => (
  <main>
    <TopBar title={t('Comment ça marche')} isShining />
    <Entries>{offered.map(_buildMenuItem)}</Entries>
  </main>
));
