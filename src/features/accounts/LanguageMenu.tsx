// Tells the language of the interface, and changes it back to French.
import { Languages } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { getFlagImageAssetPath } from '../../lib/countries';
import { setLanguage } from '../../lib/language';
import { translation } from '../../lib/translation';
import { Layer } from '../../ui/pages/Frame';
import css from './LanguageMenu.module.css';

export const LanguageMenu = observer(() => {
  const [top, setTop] = useState<number>();
  const close = () => setTop(undefined);
  const chooseFrench = () => {
    void setLanguage('fr');
    close();
  };
  return (
    <>
      <button
        type="button"
        className={css.language}
        aria-haspopup="menu"
        aria-expanded={top !== undefined}
        onClick={event => setTop(event.currentTarget.getBoundingClientRect().bottom)}
      >
        {translation.language === 'en' ? 'Language (English)' : 'Langue (Français)'}
        <Languages aria-hidden />
      </button>
      {top !== undefined && (
        <Layer back={close}>
          <div className={css.outside} onClick={close}>
            <div role="menu" className={css.menu} style={{ top }}>
              <button type="button" role="menuitem" onClick={chooseFrench}>
                <img src={getFlagImageAssetPath('FR')} alt="" />
                FR
              </button>
            </div>
          </div>
        </Layer>
      )}
    </>
  );
});
