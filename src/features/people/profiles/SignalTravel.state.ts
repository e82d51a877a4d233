// Tells the platform what is wrong: a reason out of four, and the driver's own words.
import { makeAutoObservable } from 'mobx';
import { Entry } from '../../../flow/entry';
import { isSending, send } from '../../../flow/errand';
import { sayingPlainly } from '../../../flow/errors';
import { keepTyped } from '../../../flow/keep-typed';
import { showMessage } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { refuse } from '../../../flow/refuse';
import { t } from '../../../lib/translation';
import { keyOf } from '../../../services/errands/errands';
import { report } from '../../../services/errands/people';

export class _SignalTravelState {
  readonly explanation = new Entry();
  readonly reasons = [
    t('Conducteur imprudent'),
    t("Un problème avec l'offre"),
    t('Un problème avec  le profil'),
    t('Autres motifs'),
  ];
  reason = '';
  readonly #page: Page<'SignalTravel'>;
  /** Anything once it has gone out, also from an earlier opening of the page. */
  readonly #sent = new Entry();

  constructor(page: Page<'SignalTravel'>) {
    this.#page = page;
    makeAutoObservable(this, { explanation: false, reasons: false }, { autoBind: true });
    const forget = keepTyped(page, keyOf(report, { about: this.about }), {
      explanation: this.explanation,
      sent: this.#sent,
    });
    page.onBack = () => {
      // What was sent comes back until it has arrived, or its driver deletes it.
      if (!this.#sent.text || !this.explanation.text) forget();
      return false;
    };
  }

  private get about(): number | undefined {
    return this.#page.needs.about;
  }
  get isSending(): boolean {
    return isSending(report, { about: this.about });
  }

  choose(reason: string): void {
    this.reason = reason;
  }

  async send(): Promise<void> {
    const { explanation } = this;
    const given = { about: this.about, motif: this.reason, contenu: explanation.text };
    if (!given.contenu.trim()) return refuse(explanation, t("Veuillez entrer l'explication"), 'plain');
    if (!given.motif) return void showMessage(t('Veuillez choisir une raison'));
    this.#sent.type('yes');
    await send(this.#page, report, given, {
      failed: sayingPlainly(t('Une erreur est survenue.')),
      succeeded: async () => {
        await showMessage('Signalement reçu, nous enquêtons. Merci ! 🚀', 'success');
        nav.close(this.#page);
      },
    });
  }
}
