// Tests that a notification shows its text as the platform means it, without a page to read its HTML.
import { expect, test } from 'vitest';
import { parseHtmlString } from './html-text';

test.each([
  ['De <b class="x">Cotonou</b> à<br/> Calavi', 'De Cotonou à Calavi'],
  ['L&#039;offre &agrave; 5&nbsp;000&#x20AC; &laquo;&eacute;t&eacute;&raquo;', "L'offre à 5\u00a0000€ «été»"],
  ['&lt;b&gt;Bravo&lt;/b&gt; &amp;eacute;t&amp;eacute;', 'Bravo été'],
  ['3 < 5, 7 > 6, R&D; et &inconnu;', '3 < 5, 7 > 6, R&D; et &inconnu;'],
])('%s', (html, text) => {
  expect(parseHtmlString(html)).toBe(text);
});
