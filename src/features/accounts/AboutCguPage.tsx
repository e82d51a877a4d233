// The terms of use as a page of their own.
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import { Terms } from './Terms';
import { TermsReader } from './Terms.state';

export default observer(({ page }: ScreenProps<'AboutCguPage'>) => {
  const reader = useOwnState(TermsReader);
  useEffect(() => void (page.onBack = reader.back), [page, reader]);
  return (
    <main>
      <TopBar title={t('C.G.U')} />
      <Terms reader={reader} />
    </main>
  );
});
