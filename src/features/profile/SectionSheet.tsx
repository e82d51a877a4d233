// A section of the profile, over the whole page.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Screen } from '../../ui/pages/Pages';
import { SheetHead } from '../../ui/pages/SheetHead';
import { ProfilAssuranceTab } from './ProfilAssuranceTab';
import { ProfilAutoTab } from './ProfilAutoTab';
import { ProfilIdentityTab } from './ProfilIdentityTab';
import type { _ProfilPageState, Section } from './ProfilPage.state';
import { Reviews } from './Reviews';
import css from './SectionSheet.module.css';

const sections = (): Record<Section, readonly [title: string, content: (state: _ProfilPageState) => ReactNode]> => ({
  identity: [t('Vos informations'), state => <ProfilIdentityTab state={state.identity} />],
  preferences: [t('Préférences'), state => <Screen name="ProfilPreferencesTab" needs={{ leave: state.close }} />],
  received: [t('Avis reçus'), () => <Reviews />],
  insurance: [t('Assurance'), state => <ProfilAssuranceTab store={state.insurance} />],
  vehicles: [t('Auto/Moto'), () => <ProfilAutoTab />],
  written: [t('Avis émis'), () => <Reviews isWritten />],
});

export const SectionSheet = observer(({ state, section }: { state: _ProfilPageState; section: Section }) => {
  const [title, content] = sections()[section];
  return (
    <BottomSheet onClose={state.close} fixed back label={title} className={css.sheet}>
      <div className={css.bar}>
        <SheetHead title={title} onClose={state.close} />
      </div>
      <ConnectionGuard>
        <div className={css.content}>{content(state)}</div>
      </ConnectionGuard>
    </BottomSheet>
  );
});
