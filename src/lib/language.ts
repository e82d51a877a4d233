// Changes the language of the interface, loading the English texts only for those who read them.
import { translation } from './translation';
import type { Language } from './translation';

const tables = { fr: () => ({}), en: async () => (await import('./english')).english };

export async function setLanguage(language: Language): Promise<void> {
  translation.use(language, await tables[language]());
}
