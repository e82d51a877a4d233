// Draws the message bar, which a sideways swipe sends away.
import { observer } from 'mobx-react-lite';
import { useRef, type PointerEvent } from 'react';
import { messages, type Message } from '../../flow/messages';
import { bindMarks } from '../../lib/formats';
import { useFreePlace } from './useFreePlace';
import { useLeaving } from './useLeaving';
import css from './MessageBar.module.css';

const Bar = ({ message, leaving }: { message: Message; leaving: boolean }) => {
  const from = useRef<number>(undefined);
  const bar = useRef<HTMLDivElement>(null);
  useFreePlace(bar);
  const move = (event: PointerEvent<HTMLDivElement>) => {
    if (from.current === undefined) return;
    event.currentTarget.style.translate = `${event.clientX - from.current}px`;
  };
  const release = (event: PointerEvent<HTMLDivElement>) => {
    const moved = event.clientX - (from.current ?? event.clientX);
    from.current = undefined;
    const far = Math.abs(moved) > 60 && event.type === 'pointerup';
    event.currentTarget.style.translate = far ? `${Math.sign(moved) * 110}vw` : '';
    if (far) messages.close(message.id);
  };
  return (
    <div
      ref={bar}
      className={css.bar}
      data-tone={message.tone}
      data-leaving={leaving || undefined}
      inert={leaving}
      role={message.tone === 'error' ? 'alert' : 'status'}
      onPointerDown={event => {
        from.current = event.clientX;
        event.currentTarget.setPointerCapture(event.pointerId);
      }}
      onPointerMove={move}
      onPointerUp={release}
      onPointerCancel={release}
    >
      {bindMarks(message.text)}
    </div>
  );
};

export const MessageBar = observer(() => {
  const { items, leaving } = useLeaving(messages.current ? [messages.current] : [], 1000);
  return [...leaving, ...items].map(message => (
    <Bar key={message.id} message={message} leaving={leaving.includes(message)} />
  ));
});
