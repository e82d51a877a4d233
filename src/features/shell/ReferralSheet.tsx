// Asks a new member for the code of whoever brought them here.
import { Check } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import type { CodePrompt } from './CodePrompt.state';
import css from './ReferralSheet.module.css';

/** Two drivers, and what one hands to the other. */
const Gift = () => (
  <svg className={css.gift} viewBox="0 0 200 120" aria-hidden>
    <g fill="#00983a">
      <circle cx="42" cy="44" r="17" />
      <path d="M10 108q0-40 32-40t32 40Z" />
    </g>
    <g fill="#fabb00">
      <circle cx="158" cy="44" r="17" />
      <path d="M126 108q0-40 32-40t32 40Z" />
    </g>
    <g className={css.present}>
      <path d="M82 62h36v28H82Z" fill="#fff" />
      <path d="M79 52h42v12H79Z" fill="#e7e7ed" />
      <path d="M96 52h8v38h-8Z" fill="#be1622" />
      <path d="M100 51q-17-2-14-11 6-7 14 11 8-18 14-11 3 9-14 11Z" fill="none" stroke="#be1622" strokeWidth="4" />
    </g>
  </svg>
);

export const ReferralSheet = observer(({ prompt }: { prompt: CodePrompt }) => (
  <BottomSheet fixed className={css.sheet} label={t('Code parrainage')} onClose={prompt.close}>
    <Gift />
    <h2>{t('Code parrainage')}</h2>
    <p>{t("Entrez le code de parrainage pour bénéficier d'avantages exclusifs")}</p>
    <form
      className={css.code}
      onSubmit={event => {
        event.preventDefault();
        // The keyboard goes down; the code is sent by its button.
        (document.activeElement as HTMLElement | null)?.blur();
      }}
    >
      <input
        value={prompt.code.text}
        onChange={event => prompt.code.type(event.target.value)}
        placeholder={t('Saisir le code')}
        aria-label={t('Code parrainage')}
        autoComplete="off"
        autoCapitalize="characters"
        enterKeyHint="done"
      />
      <button type="button" aria-label={t('Valider')} onClick={prompt.confirm}>
        <Check aria-hidden />
      </button>
    </form>
    <button type="button" className={css.without} onClick={prompt.close}>
      {t('Je continue sans code')}
    </button>
  </BottomSheet>
));
