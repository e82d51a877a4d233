// Grey blocks that keep the place of what is on its way.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import css from './Blocks.module.css';

interface Size {
  /** In px; without one it takes the size that its class gives, or all the room there is. */
  height?: number;
  width?: string;
  className?: string | undefined;
}
export const Block = ({ className = '', ...size }: Size) => <i className={`${css.block} ${className}`} style={size} />;

/** From above, by their heights in px; a low one stands for a title, and is shorter. */
export const Blocks = observer(({ heights }: { heights: readonly number[] }) => (
  <div className={css.blocks} role="progressbar" aria-label={t('Chargement')}>
    {heights.map((height, index) => (
      <Block key={index} height={height} width={height < 40 ? '45%' : '100%'} />
    ))}
  </div>
));
