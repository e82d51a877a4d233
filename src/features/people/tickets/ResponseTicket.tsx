// One message about a ticket: the driver's own as typed, the support's with its marks and perhaps a picture.
import { Clock } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import type { Stamp } from '../../../lib/stamp';
import { t } from '../../../lib/translation';
import { Bubble } from '../../../ui/cards/Bubble';
import { ForeignHtml } from '../../../ui/cards/ForeignHtml';
import { Picture } from '../../../ui/cards/Picture';
import css from './ResponseTicket.module.css';

interface Props {
  isSupport?: boolean;
  text: string;
  date: Stamp | undefined;
  piece?: string;
  /** The platform has not told of it yet. */
  isPending?: boolean;
}

export const ResponseTicket = observer(({ isSupport = false, text, date, piece, isPending = false }: Props) => (
  <Bubble
    isOwn={!isSupport}
    foot={
      date && (
        <>
          <time>{date.toLocal().toTime()}</time>
          {isPending && <Clock role="img" aria-label={t("En cours d'envoi")} />}
        </>
      )
    }
  >
    {isSupport && piece && (
      <button type="button" className={css.piece} onClick={() => void nav.push('PhotoViewer', { address: piece })}>
        <Picture address={piece} alt={t('Agrandir la photo')} before="ring" placeholder={null} />
      </button>
    )}
    {isSupport ? <ForeignHtml html={text} /> : text}
  </Bubble>
));
