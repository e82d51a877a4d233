// A picture guide over the whole screen.
import type { ScreenProps } from '../../ui/pages/Pages';
import { Guide } from './Guide';

export default ({ page }: ScreenProps<'GuidePage'>) => (
  <main>
    <Guide name={page.needs.guide} fullHeight />
  </main>
);
