// Shows the terms of use and the privacy policy.
import { observer } from 'mobx-react-lite';
import type { MouseEvent } from 'react';
import css from './Terms.module.css';
import type { TermsReader } from './Terms.state';

export const Terms = observer(({ reader }: { reader: TermsReader }) => {
  const follow = (event: MouseEvent) => {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    // The browser would leave the app.
    event.preventDefault();
    reader.follow(link.getAttribute('href')!);
  };
  return (
    // Each document begins at its top.
    <article
      key={reader.document}
      className={css.terms}
      onClick={follow}
      // These documents are files of the app itself.
      dangerouslySetInnerHTML={{ __html: reader.document }}
    />
  );
});
