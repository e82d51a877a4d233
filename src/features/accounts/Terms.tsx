// Shows the terms of use, which lie beside the app as web pages of their own.
import regular from '@fontsource/nunito/files/nunito-latin-400-normal.woff2?url';
import bold from '@fontsource/nunito/files/nunito-latin-700-normal.woff2?url';
import { observer } from 'mobx-react-lite';
import type { SyntheticEvent } from 'react';
import { t } from '../../lib/translation';
import { LoadFailed } from '../../ui/pages/LoadFailed';
import css from './Terms.module.css';
import type { TermsReader } from './Terms.state';

/** Gives a page the app's type: the names of its files change with each release. */
function addType(shown: Document): void {
  const { FontFace } = shown.defaultView!;
  shown.fonts.add(new FontFace('Nunito', `url(${regular})`, { weight: '400' }));
  shown.fonts.add(new FontFace('Nunito', `url(${bold})`, { weight: '700' }));
}

export const Terms = observer(({ reader }: { reader: TermsReader }) => {
  const take = ({ currentTarget }: SyntheticEvent<HTMLIFrameElement>) => {
    const shown = currentTarget.contentDocument;
    // In place of a page that does not come, the browser shows its own, which nobody may look into.
    if (!shown) return reader.setMissing(true);
    addType(shown);
    shown.addEventListener('click', event => {
      const link = (event.target as Element).closest('a');
      if (!link) return;
      // The browser would add each page to its history, which belongs to the back key.
      event.preventDefault();
      const part = link.getAttribute('href')?.startsWith('#') && shown.getElementById(link.hash.slice(1));
      if (part) part.scrollIntoView({ behavior: 'smooth' });
      else reader.follow(link.href);
    });
  };
  if (reader.isMissing) return <LoadFailed retry={() => reader.setMissing(false)} />;
  return (
    <iframe
      key={reader.address}
      className={css.terms}
      src={reader.address}
      title={t("Conditions générales d'utilisation")}
      sandbox="allow-same-origin"
      onLoad={take}
    />
  );
});
