// The parts of a page behind tabs of equal width; only the chosen one exists.
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ComponentType, ReactNode } from 'react';
import { t } from '../../lib/translation';
import type { Label } from '../../lib/translation';
import css from './Tabs.module.css';

interface Tab<P> {
  Icon: LucideIcon;
  title: Label;
  Content: ComponentType<P>;
}
interface Props<N extends string, P> {
  tabs: Readonly<Record<N, Tab<P>>>;
  selected: N;
  onSelect: (name: N) => void;
  /** What each part needs. */
  given: P;
}

export const Tabs = observer(<N extends string, P extends object>({ tabs, selected, onSelect, given }: Props<N, P>) => {
  const { Content, title } = tabs[selected];
  return (
    <>
      <div role="tablist" className={css.tabs}>
        {(Object.entries(tabs) as [N, Tab<P>][]).map(([name, { Icon, title }]) => (
          <button key={name} type="button" role="tab" aria-selected={selected === name} onClick={() => onSelect(name)}>
            <Icon aria-hidden />
            {t(title)}
          </button>
        ))}
      </div>
      <div role="tabpanel" aria-label={t(title)} className={css.panel}>
        <Content {...given} />
      </div>
    </>
  );
}) as <N extends string, P extends object>(props: Props<N, P>) => ReactNode;
