// Tells the platform what is wrong: a reason out of four, and the driver's own words.
import { makeAutoObservable } from 'mobx';
import { repository } from '../../../data/repository';
import { act, showActing } from '../../../flow/act';
import { Entry } from '../../../flow/entry';
import { saying } from '../../../flow/errors';
import { keepTyped } from '../../../flow/keep-typed';
import { showMessage, showMessageThen } from '../../../flow/messages';
import { nav } from '../../../flow/navigator';
import type { Page } from '../../../flow/page';
import { refuse } from '../../../flow/refuse';
import { t } from '../../../lib/translation';

export class _SignalTravelState {
  readonly explanation = new Entry();
  readonly reasons = [
    t('Conducteur imprudent'),
    t("Un problème avec l'offre"),
    t('Un problème avec  le profil'),
    t('Autres motifs'),
  ];
  reason = '';
  /** The platform has it: nothing more is sent, and the page closes with its message. */
  isSent = false;
  readonly #page: Page<'SignalTravel'>;
  readonly #forget: () => void;

  constructor(page: Page<'SignalTravel'>) {
    this.#page = page;
    // What is on its way may come back, and would be lost with the page.
    page.onBack = () => showActing(page, 'send');
    makeAutoObservable(this, { explanation: false, reasons: false }, { autoBind: true });
    this.#forget = keepTyped(page, `report ${page.needs.about ?? ''}`, { explanation: this.explanation });
  }

  choose(reason: string): void {
    this.reason = reason;
  }

  leave(): void {
    if (!showActing(this.#page, 'send')) nav.close(this.#page);
  }

  async send(): Promise<void> {
    const { explanation, reason: motif } = this;
    if (!explanation.text.trim()) return refuse(explanation, t("Veuillez entrer l'explication"), 'plain');
    if (!motif) return void showMessage(t('Veuillez choisir une raison'));
    await act(this.#page, 'send', () => repository.signalProfil({ motif, contenu: explanation.text }), {
      failed: saying(t('Une erreur est survenue.')),
      succeeded: this.finish,
    });
  }
  private finish(): void {
    this.isSent = true;
    this.#forget();
    showMessageThen('Signalement reçu, nous enquêtons. Merci ! 🚀', 'success', this.leave);
  }
}
