// Help with signing up and with setting the phone up, a guide behind each of two tabs.
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { TopBar } from '../../ui/pages/TopBar';
import { Guide } from './Guide';
import css from './SignConfigHow.module.css';

const TABS = [
  { label: 'Inscription', guide: 'RegisterHow' },
  { label: 'Configurations', guide: 'ConfigsHow' },
] as const;

export default observer(() => {
  const [chosen, setChosen] = useState(0);
  const { guide } = TABS[chosen]!;
  return (
    <main>
      <TopBar>
        <div className={css.tabs} role="tablist">
          {TABS.map(({ label }, index) => (
            <button
              key={label}
              type="button"
              role="tab"
              aria-selected={index === chosen}
              onClick={() => setChosen(index)}
            >
              {label}
            </button>
          ))}
        </div>
      </TopBar>
      <div className={css.guide} role="tabpanel">
        <Guide key={guide} name={guide} fullHeight={false} />
      </div>
    </main>
  );
});
