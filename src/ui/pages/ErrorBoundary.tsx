// Keeps a screen that fails while it is drawn from taking the whole app with it: all others, and ride offers, go on.
import { TriangleAlert } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Component, type ReactNode } from 'react';
import { nav } from '../../flow/navigator';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import { Button } from '../fields/Button';
import css from './LoadFailed.module.css';

/** The first screen leads everybody to where they belong; its logo has been seen. */
const startAnew = () => void nav.clearTo('DividerRoute', { stood: settings.logoTime }, 'instant');

const Broken = observer(() => (
  <div className={css.failed} role="alert">
    <TriangleAlert size={56} aria-hidden />
    <p>{t('Une erreur est survenue.')}</p>
    <Button onClick={startAnew}>{t("Retour à l'accueil")}</Button>
  </div>
));

export class ErrorBoundary extends Component<{ children: ReactNode }, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError() {
    return { isBroken: true };
  }
  /** For the crash reports: React itself tells the console alone. */
  override componentDidCatch(error: unknown): void {
    reportError(error);
  }
  override render(): ReactNode {
    return this.state.isBroken ? <Broken /> : this.props.children;
  }
}
