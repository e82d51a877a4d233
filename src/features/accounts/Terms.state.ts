// Reading the terms of use: the driver follows links in them and comes back, without leaving the app's page.
import { makeAutoObservable } from 'mobx';
import { translation } from '../../lib/translation';
import { links } from '../../phone/links';
import termsEn from './terms/en/cgu.html?raw';
import privacyEn from './terms/en/confidentialite.html?raw';
import terms from './terms/fr/cgu.html?raw';
import privacy from './terms/fr/confidentialite.html?raw';

/** They come with the app: nobody accepts what the network did not bring. */
const documents = {
  fr: { 'cgu.html': terms, 'confidentialite.html': privacy },
  en: { 'cgu.html': termsEn, 'confidentialite.html': privacyEn },
};
type Name = keyof (typeof documents)['fr'];

export class TermsReader {
  /** The documents read so far, the last one in view. */
  private readonly read: Name[] = ['cgu.html'];

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get document(): string {
    return documents[translation.language][this.read.at(-1)!];
  }

  /** Own documents open in place, everything else outside the app. */
  follow(address: string): void {
    if (address in documents.fr) this.read.push(address as Name);
    else links.open(address);
  }
  /** False when nothing was read before this document. */
  back(): boolean {
    return this.read.length > 1 && this.read.pop() !== undefined;
  }
}
