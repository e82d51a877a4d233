// A plain text in which pages, mail addresses and phone numbers can be tapped.
import { callNumber } from '../../../services/contact';
import { openLink } from '../../../ui/cards/ForeignHtml';

const page = /(?<page>https?:\/\/[^\s<>"]*[^\s<>".,;:!?)'’])/;
const mail = /(?<mail>[\w.+-]+@[\w-]+(?:\.[\w-]+)*\.[a-z]{2,})/;
// Groups of two, all parted alike; other numbers are dates, prices and plates.
const phone =
  /(?<phone>(?<![\d.,:/+-])(?:(?:\+|00)\d{1,3}(?:[ .-]?\d){8,11}|229(?<a>[ .-]?)\d\d(?:\k<a>\d\d){3,4}|0\d(?<b>[ .-]?)\d\d(?:\k<b>\d\d){3})(?!\d|[.,:/-]\d))/;
const found = new RegExp([page, mail, phone].map(({ source }) => source).join('|'), 'gi');

interface Part {
  text: string;
  /** What a tap on it opens. */
  kind?: 'page' | 'mail' | 'phone';
}

export function partsOf(text: string): Part[] {
  const parts: Part[] = [];
  let end = 0;
  for (const { 0: match, index, groups = {} } of text.matchAll(found)) {
    if (index > end) parts.push({ text: text.slice(end, index) });
    parts.push({ text: match, kind: groups.page ? 'page' : groups.mail ? 'mail' : 'phone' });
    end = index + match.length;
  }
  return end < text.length ? [...parts, { text: text.slice(end) }] : parts;
}

const open = {
  page: openLink,
  mail: (address: string) => openLink(`mailto:${address}`),
  phone: callNumber,
};

export const LinkedText = ({ text }: { text: string }) =>
  partsOf(text).map(({ text, kind }, index) =>
    kind ? (
      <button key={index} type="button" role="link" data-link onClick={() => open[kind](text)}>
        {text}
      </button>
    ) : (
      text
    ),
  );
