// The countdown before a radar or a jam is reported, which the driver can still call off.
import { X } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import type { ScreenProps } from '../../ui/pages/Pages';
import { useOwnState } from '../../ui/pages/Frame';
import { BackgroundPainter } from './BackgroundPainter';
import css from './CountdownPage.module.css';
import { _CountdownPageState } from './CountdownPage.state';

/** Moves as long as it counts, anew each second. */
function Background() {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const box = canvas.current!;
    const { clientWidth: width, clientHeight: height } = box;
    Object.assign(box, { width, height });
    const painter = new BackgroundPainter(box.getContext('2d')!, width, height);
    const start = performance.now();
    let frame = 0;
    const draw = (now: number) => {
      const seconds = Math.max(0, now - start) / 1000;
      painter.paint(seconds < 4 ? seconds % 1 : 1);
      if (seconds < 4) frame = requestAnimationFrame(draw);
    };
    frame = requestAnimationFrame(draw);
    return () => cancelAnimationFrame(frame);
  }, []);
  return <canvas ref={canvas} className={css.background} />;
}

export default observer(({ page }: ScreenProps<'CountdownPage'>) => {
  const state = useOwnState(_CountdownPageState, page);
  return (
    <main className={css.page}>
      <Background />
      <div className={css.disc} key={state.count} role="timer" aria-live="assertive">
        <strong>{state.count || 'GO!'}</strong>
      </div>
      <button type="button" className={css.close} aria-label={t('Annuler')} onClick={state.close}>
        <X aria-hidden />
      </button>
    </main>
  );
});
