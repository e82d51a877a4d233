// The photo of a document, and the way to a new one until it is verified.
import type { ScreenProps } from '../../ui/pages/Pages';
import { PhotoPage } from '../../ui/pages/PhotoPage';
import { documents } from './documents';
import { replacePhoto } from './replace-photo';

export default ({ page }: ScreenProps<'ImageDisplayer'>) => {
  const { displayType, verified } = page.needs;
  const edit = () => void replacePhoto(page, displayType);
  return <PhotoPage address={documents[displayType].address} onEdit={verified ? undefined : edit} />;
};
