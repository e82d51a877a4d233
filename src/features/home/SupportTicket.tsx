// The page on which a driver shows the support what is wrong: a picture of the screen to draw on, and a text.
import { Undo2 } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import type { PointerEvent } from 'react';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import type { ScreenProps } from '../../ui/pages/Pages';
import { useOwnState } from '../../ui/pages/Frame';
import { TopBar } from '../../ui/pages/TopBar';
import css from './SupportTicket.module.css';
import { _SupportTicketState, colours } from './SupportTicket.state';

type Props = { state: _SupportTicketState };

/** Where the finger is, as shares of the picture's size. */
const placeOf = ({ clientX, clientY, currentTarget }: PointerEvent): [number, number] => {
  const { left, top, width, height } = currentTarget.getBoundingClientRect();
  return [(clientX - left) / width, (clientY - top) / height];
};

const Drawing = observer(({ state, picture }: Props & { picture: Blob }) => {
  const [source, setSource] = useState<string>();
  const [size, setSize] = useState({ width: 1, height: 2 });
  useEffect(() => {
    const url = URL.createObjectURL(picture);
    setSource(url);
    return () => URL.revokeObjectURL(url);
  }, [picture]);
  const { width, height } = size;
  return (
    <div className={css.picture} style={{ aspectRatio: width / height }}>
      <img
        src={source}
        alt={t("Image de l'écran")}
        draggable={false}
        onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => setSize({ width, height })}
      />
      <svg
        viewBox={`0 0 ${width} ${height}`}
        onPointerDown={event => {
          if (!event.isPrimary) return;
          event.currentTarget.setPointerCapture(event.pointerId);
          state.begin(...placeOf(event));
        }}
        onPointerMove={event =>
          event.currentTarget.hasPointerCapture(event.pointerId) && state.extend(...placeOf(event))
        }
      >
        {state.lines.map(({ colour, points }, index) => (
          <polyline
            key={index}
            points={[points[0]!, ...points].map(([x, y]) => `${x * width},${y * height}`).join(' ')}
            stroke={colour}
            strokeWidth={width / 80}
          />
        ))}
      </svg>
    </div>
  );
});

const Tools = observer(({ state }: Props) => (
  <div className={css.tools}>
    {(Object.entries(colours) as [keyof typeof colours, string][]).map(([name, colour]) => (
      <button
        key={name}
        type="button"
        aria-label={t(name)}
        aria-pressed={state.colour === colour}
        onClick={() => state.choose(colour)}
      >
        <i style={{ background: colour }} />
      </button>
    ))}
    <button
      type="button"
      aria-label={t('Effacer le dernier trait')}
      disabled={!state.lines.length}
      onClick={state.undo}
    >
      <Undo2 aria-hidden />
    </button>
  </div>
));

export default observer(({ page }: ScreenProps<'SupportTicket'>) => {
  const state = useOwnState(_SupportTicketState, page);
  return (
    <main className={css.page}>
      <TopBar title={t('Écrire au support')} />
      <div className={css.drawing}>
        <Drawing state={state} picture={page.needs.picture} />
        <Tools state={state} />
      </div>
      <div className={css.words}>
        <textarea
          rows={2}
          placeholder={t('Que se passe-t-il ?')}
          aria-label={t('Que se passe-t-il ?')}
          value={state.description.text}
          onChange={event => state.description.type(event.currentTarget.value)}
        />
        <Button onClick={() => void state.send()}>{t('Envoyer')}</Button>
      </div>
    </main>
  );
});
