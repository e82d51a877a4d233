// A page with a list that comes page by page: a way to begin anew above it, and the next page at its end.
import { RefreshCw } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useLayoutEffect, type ReactNode, type UIEvent } from 'react';
import type { PagedList } from '../../flow/paged-list';
import { t } from '../../lib/translation';
import { Failed, Loading } from '../../ui/pages/Outcome';
import { BarButton, TopBar } from '../../ui/pages/TopBar';
import css from './PagedPage.module.css';

interface Props<T> {
  title: string;
  list: PagedList<T>;
  /** Stands there while the first page is on its way, and when there is nothing. */
  coming: ReactNode;
  empty: ReactNode;
  /** Whether a failure has a red sign. */
  hasSign?: boolean;
  children: (records: readonly T[]) => ReactNode;
}

const List = observer(({ list, coming, empty, hasSign = false, children }: Omit<Props<any>, 'title'>) => {
  const { records, pages } = list;
  // Browsers count in fractions.
  const scroll = ({ currentTarget: { scrollTop, clientHeight, scrollHeight } }: UIEvent) => {
    if (scrollTop + clientHeight >= scrollHeight - 1) void list.more();
  };
  if (pages.isComing) return <div className={css.list}>{coming}</div>;
  if (pages.hasFailed) return <Failed hasSign={hasSign} retry={() => void list.reload()} />;
  if (records.length === 0) return empty;
  return (
    <div className={css.list} tabIndex={0} onScroll={scroll}>
      {children(records)}
      {/* Always as high: a list that moves at its end would ask for the next page by itself. */}
      <div className={css.foot}>{pages.isAsking && <Loading />}</div>
    </div>
  );
});

export const PagedPage = observer(<T,>({ title, ...given }: Props<T>) => {
  const { list } = given;
  // Before the first picture, which would show what was there at the last visit.
  useLayoutEffect(() => void list.reload(), [list]);
  return (
    <main className={css.page}>
      <TopBar title={title}>
        {!list.pages.isAsking && (
          <BarButton label={t('Actualiser')} icon={RefreshCw} onClick={() => void list.reload()} />
        )}
      </TopBar>
      <List {...given} />
    </main>
  );
});
