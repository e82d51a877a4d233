// One message about a ticket: the driver's own as typed, the support's with its marks and perhaps a picture.
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import type { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { Bubble } from '../../../ui/cards/Bubble';
import { ForeignHtml } from '../../../ui/cards/ForeignHtml';
import { Picture } from '../../../ui/cards/Picture';
import css from './ResponseTicket.module.css';

interface Props {
  isSupport: boolean;
  text: string;
  date: Stamp | undefined;
  piece: string;
}

export const ResponseTicket = observer(({ isSupport, text, date, piece }: Props) => (
  <Bubble isOwn={!isSupport} foot={date && <time>{date.toLocal().toTime()}</time>}>
    {isSupport && piece && (
      <button type="button" className={css.piece} onClick={() => void nav.push('PhotoViewer', { address: piece })}>
        <Picture address={piece} alt={t('Agrandir la photo')} placeholder={null} />
      </button>
    )}
    {isSupport ? <ForeignHtml html={text} /> : text}
  </Bubble>
));
