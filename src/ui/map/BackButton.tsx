// The way back from a page whose upper part is a map.
import { ArrowLeft } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { RoundButton } from '../fields/RoundButton';
import { usePage } from '../pages/Frame';
import css from './BackButton.module.css';

/** What the button takes of the page's height: the `banner` of the map beneath. */
export const ARROW = 0.07;

/** `onClick` is for a page that has more to do than to close. */
export const BackButton = observer(({ onClick }: { onClick?: () => void }) => {
  const page = usePage();
  const back = onClick ?? (() => nav.close(page));
  return <RoundButton className={css.back} icon={ArrowLeft} label={t('Retour')} onClick={back} />;
});
