// For whoever works on the app: every screen, opened with sample data, and the newest notification of the back end.
import { nav, type ScreenName } from '../../flow/navigator';
import { screens } from '../screens';
import { components } from './components';
import css from './DevelopmentPage.module.css';

export default function DevelopmentPage() {
  return (
    <main className={css.page}>
      <h1>Kavindo</h1>
      <h2>Components</h2>
      <ul>
        {Object.keys(components).map(name => (
          <li key={name}>
            <button type="button" onClick={() => void nav.push('ComponentPage', { name })}>
              {name}
            </button>
          </li>
        ))}
      </ul>
      <h2>Screens</h2>
      <ul>
        {(Object.keys(screens) as ScreenName[]).map(name => (
          <li key={name}>
            <button type="button" data-later={'later' in screens[name]} onClick={() => void nav.push(name as 'Wallet')}>
              {name}
            </button>
          </li>
        ))}
      </ul>
    </main>
  );
}
