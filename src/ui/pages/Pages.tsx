// Draws the open pages above each other, each in a frame of its own with its dialogs over it.
import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ComponentType } from 'react';
import { leavePage } from '../../flow/home';
import { nav, type ScreenName } from '../../flow/navigator';
import { Page } from '../../flow/page';
import { every } from '../../flow/repeat';
import { update } from '../../phone/update';
import { ErrorBoundary } from './ErrorBoundary';
import { Dialogs } from './Dialogs';
import css from './Pages.module.css';
import { useLeaving } from './useLeaving';
import { LoadFailed, NotYet } from './LoadFailed';
import { Frame, useFrame } from './Frame';

/** What every screen's view is given. */
export interface ScreenProps<N extends ScreenName> {
  page: Page<N>;
}
export type ScreenView = ComponentType<{ page: any }>;
type Load = (name: ScreenName) => Promise<ScreenView>;

const views = new Map<ScreenName, ScreenView>();
let load: Load;
/** Tells the frames where the screens are; called once, with the table of screens. */
export const setScreens = (from: Load) => void (load = from);
export const fetchScreen = async (name: ScreenName): Promise<ScreenView> => {
  const view = views.get(name) ?? (await load(name));
  views.set(name, view);
  return view;
};

function View({ page }: { page: Page }) {
  const [view, setView] = useState(() => views.get(page.name));
  const [failed, setFailed] = useState<'offline' | 'outdated'>();
  useEffect(() => {
    if (view || failed) return;
    // What lies between the first page and this one would be lost with what was typed there.
    const isFree = () => nav.isOnTop(page) && nav.pages.length <= 2;
    fetchScreen(page.name).then(
      found => setView(() => found),
      async () => {
        const renewal = await update.restartIfNewer(isFree);
        if (renewal !== 'now') setFailed(renewal ? 'outdated' : 'offline');
      },
    );
  }, [page, view, failed]);
  useEffect(() => {
    if (view || !failed) return;
    // A ride offer cannot wait until its driver asks again.
    return every(page, 3000, () =>
      fetchScreen(page.name).then(
        found => setView(() => found),
        () => undefined,
      ),
    );
  }, [page, view, failed]);
  const Found = view;
  if (Found) {
    return (
      <ErrorBoundary>
        <Found page={page} />
      </ErrorBoundary>
    );
  }
  if (failed === 'outdated') return <NotYet leave={() => leavePage(page)} />;
  return failed ? <LoadFailed retry={() => setFailed(undefined)} /> : <div className={css.loading} />;
}

const PageFrame = observer(({ page, leaving, depth }: { page: Page; leaving?: 'out' | 'under'; depth: number }) => {
  const [overlay, setOverlay] = useState<HTMLElement | null>(null);
  return (
    <Frame value={{ page, overlay }}>
      <section
        className={css.page}
        style={{ zIndex: depth }}
        data-screen={page.name}
        data-transition={page.transition}
        data-leaving={leaving}
        data-covered={page.covered || undefined}
        data-vanishes={page.vanishes || undefined}
        inert={page.covered || leaving !== undefined}
      >
        <div className={css.content} inert={page.layers.length > 0}>
          <View page={page} />
        </div>
        <div className={css.overlay} ref={setOverlay} inert={page.dialogs.length > 0} />
        <Dialogs page={page} />
      </section>
    </Frame>
  );
});

export const Pages = observer(() => {
  const { items, leaving } = useLeaving(nav.pages, 250);
  // The order of opening is the order in the document, so that no page is ever moved there.
  const all = [...items, ...leaving].toSorted((a, b) => a.id - b.id);
  const newest = items.at(-1)?.id ?? 0;
  return all.map(page => {
    const depth = items.indexOf(page);
    if (depth >= 0) return <PageFrame key={page.id} page={page} depth={depth} />;
    // A page that something newer has replaced waits beneath it until that has come in.
    const under = newest > page.id;
    return (
      <PageFrame key={page.id} page={page} leaving={under ? 'under' : 'out'} depth={items.length - (under ? 1 : 0)} />
    );
  });
});

/** A screen as a part of another one, as the home shell draws its body; a key makes it anew for another record. */
export function Screen<N extends ScreenName>({ name, needs }: { name: N; needs: Page<N>['needs'] }) {
  const { page: host, overlay } = useFrame();
  const [part] = useState(() => new Page(name, needs, 'instant', host));
  useEffect(() => () => part.end(undefined), [part]);
  return (
    <Frame value={{ page: part, overlay }}>
      <View page={part} />
    </Frame>
  );
}
