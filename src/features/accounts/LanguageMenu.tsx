// Tells the language of the interface, and changes it back to French.
import { Languages } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState } from 'react';
import { getFlagImageAssetPath } from '../../lib/countries';
import { setLanguage } from '../../lib/language';
import { translation } from '../../lib/translation';
import { Layer } from '../../ui/page';
import css from './LanguageMenu.module.css';

export const LanguageMenu = observer(() => {
  const [button, setButton] = useState<DOMRect>();
  const close = () => setButton(undefined);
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
        aria-expanded={button !== undefined}
        onClick={event => setButton(event.currentTarget.getBoundingClientRect())}
      >
        {translation.language === 'en' ? 'Language (English)' : 'Langue (Français)'}
        <Languages aria-hidden />
      </button>
      {button && (
        <Layer back={close}>
          <div className={css.outside} onClick={close}>
            <div role="menu" className={css.menu} style={{ top: button.bottom, right: innerWidth - button.right }}>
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
