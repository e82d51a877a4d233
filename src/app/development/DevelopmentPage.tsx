// For whoever works on the app: every screen, opened with sample data, and the newest notification of the back end.
import { nav, type ScreenName } from '../../flow/navigator';
import { screens } from '../screens';
import css from './DevelopmentPage.module.css';

export default function DevelopmentPage() {
  return (
    <main className={css.page}>
      <h1>Kavindo</h1>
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
