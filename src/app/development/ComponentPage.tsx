// One shared component in its states, for whoever works on it.
import type { ScreenProps } from '../../ui/pages/Pages';
import { TopBar } from '../../ui/pages/TopBar';
import { components } from './components';
import css from './ComponentPage.module.css';

export default function ComponentPage({ page }: ScreenProps<'ComponentPage'>) {
  const Shown = components[page.needs.name]!;
  return (
    <main>
      <TopBar title={page.needs.name} />
      <div className={css.states}>
        <Shown />
      </div>
    </main>
  );
}
