// Tells the language of the interface, and changes it back to French.
import { Languages } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState, type MouseEvent } from 'react';
import { getFlagImageAssetPath } from '../../lib/countries';
import { setLanguage } from '../../lib/language';
import { translation } from '../../lib/translation';
import { Entry } from '../../ui/cards/Entries';
import { Layer } from '../../ui/pages/Frame';
import css from './LanguageMenu.module.css';

/** Stands alone, or among the entries of a menu page. */
export const LanguageMenu = observer(({ isEntry = false }: { isEntry?: boolean }) => {
  const [top, setTop] = useState<number>();
  const close = () => setTop(undefined);
  const chooseFrench = () => {
    void setLanguage('fr');
    close();
  };
  const language = { fr: 'Langue (Français)', en: 'Language (English)' }[translation.language];
  const opener = {
    'aria-haspopup': 'menu',
    'aria-expanded': top !== undefined,
    onClick: (event: MouseEvent) => setTop(event.currentTarget.getBoundingClientRect().bottom),
  } as const;
  return (
    <>
      {isEntry ? (
        <Entry icon={Languages} title={language} {...opener} />
      ) : (
        <button type="button" className={css.language} {...opener}>
          {language}
          <Languages aria-hidden />
        </button>
      )}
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
