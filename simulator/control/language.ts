// The control page speaks French or English, and so does the phone in its frame.
import { english } from '../../src/lib/english';
import { translation } from '../../src/lib/translation';
import type { Language } from '../../src/lib/translation';
import { preferences } from '../../src/phone/store';

const browsers: Language = navigator.language.startsWith('fr') ? 'fr' : 'en';
export const language = (await preferences.get<Language>('language')) ?? browsers;

document.documentElement.lang = language;
// The app's own texts, with which the page names its buttons.
if (language === 'en') translation.use(language, english);
await preferences.set('language', language);

export const say = (french: string, english: string) => (language === 'fr' ? french : english);

export async function changeLanguage() {
  await preferences.set('language', language === 'fr' ? 'en' : 'fr');
  location.reload();
}
