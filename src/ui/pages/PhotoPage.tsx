// One photo on a dark page, with the way back and what else can be done with it.
import { ArrowLeft, Image, Pencil } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Picture } from '../cards/Picture';
import { Zoomable } from '../cards/Zoomable';
import { usePage } from './Frame';
import { ConnectionGuard } from './NoConnection';
import css from './PhotoPage.module.css';

interface Props {
  /** A whole address, or a path of the back end: who sees the driver's token follows from it. */
  address: string | undefined;
  isKept?: boolean;
  /** Whether a finger that draws the photo down closes the page. */
  isPutAway?: boolean;
  /** Brings another photo in its place, or the first one. */
  onEdit?: (() => void) | undefined;
}

export const PhotoPage = observer(({ address, isKept, isPutAway, onEdit }: Props) => {
  const page = usePage();
  return (
    <ConnectionGuard>
      <main className={css.page}>
        <header className={css.bar}>
          <button type="button" aria-label={t('Retour')} onClick={() => nav.close(page)}>
            <ArrowLeft aria-hidden />
          </button>
          {onEdit && (
            <button type="button" aria-label={t('Modifier la photo')} onClick={onEdit}>
              <Pencil aria-hidden />
            </button>
          )}
        </header>
        <Zoomable onPutAway={isPutAway ? () => nav.close(page) : undefined}>
          <Picture
            className={css.photo}
            address={address}
            isKept={isKept}
            alt={t('Photo')}
            before="ring"
            placeholder={<Image className={css.none} aria-label={t('Aucune photo')} />}
          />
        </Zoomable>
      </main>
    </ConnectionGuard>
  );
});
