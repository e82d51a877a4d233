// A text with marks of its own that comes from outside: what may be shown becomes elements, and nothing in it ever runs.
import { createElement, useMemo, type ReactNode } from 'react';
import { links } from '../../phone/links';
import css from './ForeignHtml.module.css';

const plain = new Set(
  'b strong i em u s small sub sup p div span ul ol li blockquote pre code h1 h2 h3 h4 h5 h6 hr'.split(' '),
);
/** Their content is no text for people. */
const dropped = new Set('script style iframe object template svg math noscript title head textarea select'.split(' '));

/** An address that the phone does not open leaves everything as it is. */
export function openLink(address: string): void {
  try {
    links.open(address);
  } catch (error) {
    console.warn(String(error));
  }
}

function read(node: Node, key: number): ReactNode {
  if (node.nodeType === Node.TEXT_NODE) return node.nodeValue;
  const tag = node.nodeName.toLowerCase();
  if (node.nodeType !== Node.ELEMENT_NODE || dropped.has(tag)) return null;
  if (tag === 'br') return <br key={key} />;
  const inner = Array.from(node.childNodes, read);
  const address = tag === 'a' ? (node as Element).getAttribute('href')?.trim() : undefined;
  if (address && /^(https?|mailto|tel|geo):/i.test(address)) {
    return (
      <a
        key={key}
        href={address}
        onClick={event => {
          event.preventDefault();
          openLink(address);
        }}
      >
        {inner}
      </a>
    );
  }
  if (tag === 'hr') return <hr key={key} />;
  return plain.has(tag) ? createElement(tag, { key }, ...inner) : inner;
}

/** A text without any of these keeps its own lines; in any other one they only tell how it was written. */
const LINES = 'br, p, div, ul, ol';

export const ForeignHtml = ({ html }: { html: string }) =>
  useMemo(() => {
    const { body } = new DOMParser().parseFromString(html, 'text/html');
    const content = Array.from(body.childNodes, read);
    return body.querySelector(LINES) ? <div className={css.marked}>{content}</div> : content;
  }, [html]);
