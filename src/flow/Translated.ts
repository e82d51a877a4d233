// A French text that somebody has written, in English for the English interface once its translation has come.
import { makeAutoObservable } from 'mobx';
import { textTranslator } from '../data/maps';
import { translation } from '../lib/translation';

export class Translated {
  text: string;

  constructor(french: string) {
    this.text = french;
    makeAutoObservable(this, {}, { autoBind: true });
    if (translation.language === 'en' && french) void this.translate(french);
  }

  private async translate(french: string): Promise<void> {
    try {
      this.text = await textTranslator(french);
    } catch (error) {
      console.warn(`A text stays French. ${String(error)}`);
    }
  }
}
