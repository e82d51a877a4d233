// A turning ring: something is on its way.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './Spinner.module.css';

interface Props {
  size: number;
  isSilent?: boolean;
}
export const Spinner = observer(({ size, isSilent = false }: Props) => (
  <i
    className={css.spinner}
    style={{ width: size, height: size }}
    {...(!isSilent && { role: 'progressbar', 'aria-label': t('Chargement') })}
  />
));
