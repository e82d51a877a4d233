// The photo of a vehicle for rent, and the way to a new one until the vehicle is verified.
import { Pencil } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { PhotoPage } from '../../ui/pages/PhotoPage';
import { _ImageLocationDisplayerState } from './ImageLocationDisplayer.state';

export default observer(({ page }: ScreenProps<'ImageLocationDisplayer'>) => {
  const { address, edit } = useOwnState(_ImageLocationDisplayerState, page);
  return (
    <PhotoPage address={address}>
      {!page.needs.isValidated && (
        <button type="button" aria-label={t('Modifier la photo')} onClick={() => void edit()}>
          <Pencil aria-hidden />
        </button>
      )}
    </PhotoPage>
  );
});
