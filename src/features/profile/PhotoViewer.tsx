// One photo over the whole screen, to look at closely.
import type { ScreenProps } from '../../ui/pages/Pages';
import { PhotoPage } from '../../ui/pages/PhotoPage';

export default ({ page }: ScreenProps<'PhotoViewer'>) => <PhotoPage {...page.needs} isPutAway />;
