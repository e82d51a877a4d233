// The photo of a document, and the way to a new one until it is verified.
import { Pencil } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { PhotoPage } from '../../ui/pages/PhotoPage';
import { documents } from './documents';
import { _ImageDisplayerState } from './ImageDisplayer.state';

export default observer(({ page }: ScreenProps<'ImageDisplayer'>) => {
  const state = useOwnState(_ImageDisplayerState, page);
  const { displayType, verified } = page.needs;
  return (
    <PhotoPage address={documents[displayType].address}>
      {!verified && (
        <button type="button" aria-label={t('Modifier la photo')} onClick={() => void state.edit()}>
          <Pencil aria-hidden />
        </button>
      )}
    </PhotoPage>
  );
});
