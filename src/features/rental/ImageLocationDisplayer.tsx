// The photo of a vehicle for rent, and the way to a new one until the vehicle is verified.
import { observer } from 'mobx-react-lite';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { PhotoPage } from '../../ui/pages/PhotoPage';
import { _ImageLocationDisplayerState } from './ImageLocationDisplayer.state';

export default observer(({ page }: ScreenProps<'ImageLocationDisplayer'>) => {
  const { address, edit } = useOwnState(_ImageLocationDisplayerState, page);
  return <PhotoPage address={address} onEdit={page.needs.isValidated ? undefined : () => void edit()} />;
});
