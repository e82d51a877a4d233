// Brings any text within the letters of the PDF standard fonts, which lack some that stand in Beninese names.

const near: Record<string, string> = {
  ɔ: 'o',
  Ɔ: 'O',
  ɛ: 'e',
  Ɛ: 'E',
  ɖ: 'd',
  Ɖ: 'D',
  ŋ: 'n',
  Ŋ: 'N',
  ɣ: 'g',
  Ɣ: 'G',
  ƒ: 'f',
  ǝ: 'e',
  Ǝ: 'E',
  ɩ: 'i',
  Ɩ: 'I',
  ʊ: 'u',
  Ʊ: 'U',
  ʋ: 'v',
  Ʋ: 'V',
  // The narrow spaces of French typography.
  '\u202f': '\xa0',
  '\u2009': ' ',
};
const known = /[\x20-\x7e\xa0-\xff€‚„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]/;

/** The nearest letter for each that is missing, and a question mark for what has none; marks that nobody sees are left out. */
export const latin = (text: string): string =>
  Array.from(text.normalize('NFC').replace(/\p{Cf}/gu, ''), letter =>
    known.test(letter)
      ? letter
      : Array.from(letter.normalize('NFD').replace(/\p{M}/gu, ''), plain =>
          known.test(plain) ? plain : (near[plain] ?? '?'),
        ).join(''),
  ).join('');
