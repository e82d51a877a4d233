// The text of an HTML text from outside, read without running or loading anything of it.

const read = (html: string) => new DOMParser().parseFromString(html, 'text/html');

/** Read twice, since some senders escape their text twice. */
export const parseHtmlString = (html: string): string =>
  read(read(html).body.textContent ?? '').documentElement.textContent ?? '';
