// Decides whether a text is written like an e-mail address, before a form sends it.

const ATOM = "[\\w!#$%&'*+\\-/=?^`{|}~\\u0080-\\uffff]+";
const QUOTED = '"(?:\\\\[^]|[^"\\\\])*"';
const LOCAL = new RegExp(`^(?:${QUOTED}|${ATOM}(?:\\.${ATOM})*)`);
const LABEL = /^[a-z\d\u0080-\uffff](?:[a-z\d\u0080-\uffff-]{0,61}[a-z\d\u0080-\uffff])?$/i;
const HEX = /^[\da-f]{0,4}$/i;

/** At least two labels; one that ends in a digit would be an address of numbers. */
function isHost(text: string): boolean {
  const labels = text.split('.');
  return labels.length > 1 && labels.every(label => LABEL.test(label)) && !/\d$/.test(text);
}

const isIPv4 = (text: string): boolean =>
  /^\d{1,3}(\.\d{1,3}){3}$/.test(text) && text.split('.').every(part => Number(part) <= 255);

function isIPv6(text: string): boolean {
  if (/:::|::.*::/.test(text)) return false;
  const colons = text.split(':').length - 1;
  const isShort = text.includes('::');
  const parts = text.split(/:+/);
  const last = parts.pop()!;
  if (!parts.every(part => HEX.test(part))) return false;
  // The last two groups may be written as an IPv4 address.
  if (last.includes('.')) return isIPv4(last) && (isShort ? colons > 2 && colons < 6 : colons === 6);
  return HEX.test(last) && (isShort ? colons <= 6 : colons === 7);
}

/** The text after the opening bracket. */
function isLiteral(text: string): boolean {
  if (text.length < 9 || !text.endsWith(']')) return false;
  const address = text.slice(0, -1);
  return /ipv6:/i.test(text) ? isIPv6(address.slice(5)) : isIPv4(address);
}

export const EmailValidator = {
  validate(email: string): boolean {
    const local = email.length < 255 ? LOCAL.exec(email)?.[0] : undefined;
    if (!local || local.length > 64 || email[local.length] !== '@') return false;
    const domain = email.slice(local.length + 1);
    return domain.startsWith('[') ? isLiteral(domain.slice(1)) : isHost(domain);
  },
};
