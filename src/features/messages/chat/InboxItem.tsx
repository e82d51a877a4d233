// The conversation with one other person.
import { LocateFixed } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Fragment, useEffect, useRef } from 'react';
import { Stamp } from '../../../lib/stamp';
import { today } from '../../../lib/today';
import { t, translation } from '../../../lib/translation';
import { Composer } from '../../../ui/fields/Composer';
import { useOwnState } from '../../../ui/pages/Frame';
import { LongList } from '../../../ui/pages/LongList';
import { ConnectionGuard } from '../../../ui/pages/NoConnection';
import { Loading } from '../../../ui/pages/Outcome';
import type { ScreenProps } from '../../../ui/pages/Pages';
import { BarButton, TopBar } from '../../../ui/pages/TopBar';
import wall from '../Wall.module.css';
import css from './InboxItem.module.css';
import { _InboxItemState } from './InboxItem.state';
import { MessageItem } from './MessageItem';
import { OtherFace } from './OtherFace';

type Props = { state: _InboxItemState };

const Day = observer(({ date }: { date: Date }) => {
  const day = Stamp.local(date);
  const isToday = day.sameDay(today());
  const written = day.format(translation.locale, { day: 'numeric', month: 'long', year: 'numeric' });
  return <h2 className={wall.day}>{isToday ? t("Aujourd'hui") : written}</h2>;
});

/** It moves while more of a long list is drawn. */
function showEnd(list: HTMLElement, frames = 4): void {
  list.scrollTop = list.scrollHeight;
  if (frames > 0) requestAnimationFrame(() => showEnd(list, frames - 1));
}

const Messages = observer(({ state: { isLoading, days, driver, lastSent } }: Props) => {
  const list = useRef<HTMLDivElement>(null);
  // Whoever does not see what they have written writes it again.
  useEffect(() => {
    if (lastSent) showEnd(list.current!);
  }, [lastSent]);
  const all = days.flatMap(day => day.map((message, index) => ({ message, isFirst: index === 0 })));
  return (
    <div className={css.messages} ref={list}>
      {isLoading && <Loading />}
      <LongList items={all} height={88}>
        {({ message, isFirst }) => (
          <Fragment key={message.id}>
            {isFirst && <Day date={message.date} />}
            <MessageItem message={message} driver={driver} />
          </Fragment>
        )}
      </LongList>
    </div>
  );
});

const Writing = observer(({ state }: Props) => (
  <Composer text={state.text} hint={t('Message')} onType={state.type} onSend={state.send} />
));

const Other = observer(({ state: { other } }: Props) => (
  <>
    <OtherFace other={other} />
    <h1 className={css.name}>{other.name}</h1>
  </>
));

export default observer(({ page }: ScreenProps<'InboxItem'>) => {
  const state = useOwnState(_InboxItemState, page);
  useEffect(() => state.start(), [state]);
  return (
    <ConnectionGuard>
      <main className={wall.page}>
        <TopBar>
          <Other state={state} />
          <BarButton
            className={css.position}
            label={t('Envoyer ma position')}
            icon={LocateFixed}
            onClick={() => void state.sendPosition()}
          />
        </TopBar>
        <Messages state={state} />
        <Writing state={state} />
      </main>
    </ConnectionGuard>
  );
});
