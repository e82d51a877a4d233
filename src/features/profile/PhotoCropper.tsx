// Lets the driver cut a photo to what matters: the frame is drawn by its edges, or jumps to a common proportion.
import { ArrowLeft, Check } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef, useState, type CSSProperties } from 'react';
import { showMessage } from '../../flow/messages';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { Failed, Loading } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { openCropper } from './cropper';
import css from './PhotoCropper.module.css';

type Cropper = Awaited<ReturnType<typeof openCropper>>;

const proportions = { Original: undefined, '1:1': 1, '3:2': 3 / 2, '4:3': 4 / 3, '16:9': 16 / 9 };

export default observer(({ page }: ScreenProps<'PhotoCropper'>) => {
  const { photo } = page.needs;
  const box = useRef<HTMLDivElement>(null);
  const [cropper, setCropper] = useState<Cropper>();
  const [isFailed, setFailed] = useState(false);

  useEffect(() => {
    if (isFailed) return undefined;
    let isWanted = true;
    let made: Cropper | undefined;
    openCropper(photo, box.current!).then(
      opened => {
        made = opened;
        if (isWanted) setCropper(opened);
        else opened.end();
      },
      error => {
        console.warn(`The cropper was not loaded. ${String(error)}`);
        if (isWanted) setFailed(true);
      },
    );
    return () => {
      isWanted = false;
      made?.end();
    };
  }, [photo, isFailed]);

  const confirm = () =>
    cropper!.cut().then(
      part => nav.close(page, part),
      error => {
        console.warn(`The photo was not cut. ${String(error)}`);
        void showMessage(t('Une erreur est survenue.'), 'error');
      },
    );
  return (
    <main className={css.page}>
      <header className={css.bar}>
        <button type="button" aria-label={t('Retour')} onClick={() => nav.close(page)}>
          <ArrowLeft aria-hidden />
        </button>
        <h1>Cropper</h1>
        <button type="button" aria-label={t('Valider')} disabled={!cropper} onClick={() => void confirm()}>
          <Check aria-hidden />
        </button>
      </header>
      <div className={css.room}>
        {isFailed ? (
          <Failed retry={() => setFailed(false)} />
        ) : (
          <>
            {!cropper && <Loading />}
            <div className={css.photo} ref={box} style={{ '--ratio': cropper?.ratio ?? 1 } as CSSProperties} />
          </>
        )}
      </div>
      <footer className={css.ways}>
        {Object.entries(proportions).map(([name, ratio]) => (
          <button key={name} type="button" disabled={!cropper} onClick={() => cropper!.frame(ratio)}>
            {name}
          </button>
        ))}
      </footer>
    </main>
  );
});
