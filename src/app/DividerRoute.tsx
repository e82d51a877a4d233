// The first screen: the logo, then whatever the driver needs first, in its place.
import { observer } from 'mobx-react-lite';
import { fetchScreen, Screen } from '../ui/pages/Pages';
import type { ScreenProps } from '../ui/pages/Pages';
import { Logo } from '../ui/pages/Logo';
import { useOwnState } from '../ui/pages/Frame';
import css from './DividerRoute.module.css';
import { _DividerRouteState } from './DividerRoute.state';

export default observer(({ page }: ScreenProps<'DividerRoute'>) => {
  const { screen } = useOwnState(_DividerRouteState, page, fetchScreen);
  if (!screen) {
    return (
      <main className={css.logo}>
        <Logo />
      </main>
    );
  }
  return screen === 'HomePage' ? (
    <Screen name={screen} needs={{ start: 'INSIDE' }} />
  ) : (
    <Screen key={screen} name={screen} needs={{}} />
  );
});
