// Draws an invoice on A4 pages: its blocks flow down the page, and the issuer stands at the foot of each.
import { jsPDF } from 'jspdf';
import { autoTable } from 'jspdf-autotable';
import { settings } from '../../lib/settings';
import { t } from '../../lib/translation';
import type { Invoice, Line } from './invoice';
import { latin } from './latin';
import { drawPicture, flag, logo, route, user } from './pictures';

const MM = 72 / 25.4;
const MARGIN = 20 * MM;
const WIDTH = 595.28 - 2 * MARGIN;
const RIGHT = MARGIN + WIDTH;
const PAGE_HEIGHT = 841.89;
const FOOT = 116;
const BOTTOM = PAGE_HEIGHT - MARGIN - FOOT;
const DIVIDER = 16;
const GREEN = '#3aaa35';

const lineHeight = (size: number) => size * 1.2;
type Weight = 'normal' | 'bold';

class Sheet {
  readonly doc = new jsPDF({ unit: 'pt', format: 'a4', compress: true, putOnlyUsedFonts: true });
  y = MARGIN;

  gap(mm: number): void {
    this.y += mm * MM;
  }
  /** Goes on to the next page when a block does not fit on this one. */
  makeRoom(height: number): void {
    if (this.y + height <= BOTTOM || this.y === MARGIN) return;
    this.doc.addPage();
    this.y = MARGIN;
  }

  set(size: number, weight: Weight = 'normal'): void {
    this.doc.setFont('helvetica', weight).setFontSize(size).setTextColor('#000000');
  }
  widthOf(text: string, size: number, weight?: Weight): number {
    this.set(size, weight);
    // The library knows the letters' widths only roughly, and counts some pairs closer than viewers draw them.
    return this.doc.getStringUnitWidth(latin(text), { doKerning: false }) * size * 1.01;
  }
  /** One line of text, whose top is at `y`; `before` is the share of it that stands to the left of `x`. */
  write(text: string, x: number, y: number, size = 12, weight?: Weight, before = 0): void {
    const left = x - this.widthOf(text, size, weight) * before;
    this.doc.text(latin(text), left, y + size * 0.93);
  }

  rule(x: number, y: number, width: number, colour = '#000000'): void {
    this.doc
      .setDrawColor(colour)
      .setLineWidth(1)
      .line(x, y, x + width, y);
  }
  divider(x = MARGIN, width = WIDTH): void {
    this.makeRoom(DIVIDER);
    this.rule(x, this.y + DIVIDER / 2, width);
    this.y += DIVIDER;
  }
}

/** A line of text broken where it is too long; what follows the label on its first line stands beside it. */
const broken = (sheet: Sheet, { label, text }: Line, size: number, width: number): string[] => {
  const textIndent = sheet.widthOf(label, size, 'bold');
  sheet.set(size);
  return sheet.doc.splitTextToSize(latin(text), width, { textIndent });
};
function writeLine(sheet: Sheet, line: Line, x: number, y: number, size = 10, width = WIDTH): number {
  const [first = '', ...more] = broken(sheet, line, size, width);
  sheet.write(line.label, x, y, size, 'bold');
  sheet.write(first, x + sheet.widthOf(line.label, size, 'bold'), y, size);
  more.forEach((text, index) => sheet.write(text, x, y + (index + 1) * lineHeight(size), size));
  return (more.length + 1) * lineHeight(size);
}

function header(sheet: Sheet, { ids, party }: Invoice): void {
  const number = `${t('FACTURE')} Nº #${ids.join('-')}`;
  sheet.doc.setProperties({ title: latin(number), creator: settings.issuerCompany });
  sheet.write(number, MARGIN + WIDTH / 2, sheet.y, 17, 'bold', 0.5);
  sheet.y += lineHeight(17);
  sheet.gap(8);

  const widest = WIDTH - 80 - 20;
  sheet.set(12);
  const lines = party.lines.flatMap<string>(line => sheet.doc.splitTextToSize(latin(line), widest));
  const width = Math.max(sheet.widthOf(party.name, 15.5, 'bold'), ...lines.map(line => sheet.widthOf(line, 12)));
  const height = lineHeight(15.5) + lines.length * lineHeight(12);
  const x = RIGHT - width;
  let y = sheet.y + (80 - height) / 2;
  drawPicture(sheet.doc, logo, MARGIN, sheet.y, 80, 80);
  sheet.write(party.name, x, y, 15.5, 'bold');
  y += lineHeight(15.5);
  for (const line of lines) {
    sheet.write(line, x, y);
    y += lineHeight(12);
  }
  sheet.y += 80;
  sheet.gap(1);
  sheet.divider();
  sheet.gap(5);
}

function dates(sheet: Sheet, { dates: [left, right], seats }: Invoice): void {
  writeLine(sheet, left, MARGIN, sheet.y);
  if (right) {
    const width = sheet.widthOf(right.label, 10, 'bold') + sheet.widthOf(right.text, 10);
    writeLine(sheet, right, RIGHT - width, sheet.y, 10, width + 1);
  }
  sheet.y += lineHeight(10);
  sheet.gap(5);
  if (!seats) return;
  sheet.y += writeLine(sheet, seats, MARGIN, sheet.y);
  sheet.gap(5);
}

const CARD = 200;
const PADDING = 8;
const ICON = 20;
const INSIDE = CARD - 3 * PADDING - ICON;
const textHeight = (sheet: Sheet, lines: Line[]) => {
  const rows = lines.reduce((sum, line) => sum + broken(sheet, line, 10, INSIDE).length, 0);
  return rows * lineHeight(10) + (lines.length - 1) * 2;
};
const cardHeight = (sheet: Sheet, lines: Line[]) => Math.max(ICON, textHeight(sheet, lines)) + 2 * PADDING;

/** A card with a green glow and one square corner; that of a place has a frame around it. */
function card(sheet: Sheet, lines: Line[], icon: typeof flag, x: number, y: number, height: number, framed: boolean) {
  const { doc } = sheet;
  const glow = ['#f3faf3', '#e6f5e5', '#d5edd4', '#bfe4bd', '#a6d9a3', '#8ccd88'];
  glow.forEach((colour, index) => {
    const by = 6 - index;
    doc.setFillColor(colour).roundedRect(x - by, y - by, CARD + 2 * by, height + 2 * by, 8 + by, 8 + by, 'F');
  });
  if (framed) {
    doc.setDrawColor('#000000').setLineWidth(1.5);
    doc.roundedRect(x - 3, y - 3, CARD + 6, height + 6, 10, 10, 'S');
  }
  const [right, bottom, k] = [x + CARD, y + height, 8 * 0.4477];
  doc.path([
    { op: 'm', c: [x, bottom] },
    { op: 'l', c: [x, y + 8] },
    { op: 'c', c: [x, y + k, x + k, y, x + 8, y] },
    { op: 'l', c: [right - 8, y] },
    { op: 'c', c: [right - k, y, right, y + k, right, y + 8] },
    { op: 'l', c: [right, bottom - 8] },
    { op: 'c', c: [right, bottom - k, right - k, bottom, right - 8, bottom] },
    { op: 'h', c: [] },
  ]);
  doc.setFillColor('#ffffff').setDrawColor(GREEN).setLineWidth(1);
  if (framed) doc.fillStroke();
  else doc.fill();

  drawPicture(doc, icon, x + PADDING, y + (height - ICON) / 2, ICON, ICON);
  let at = y + (height - textHeight(sheet, lines)) / 2;
  for (const line of lines) at += writeLine(sheet, line, x + 2 * PADDING + ICON, at, 10, INSIDE) + 2;
}

function cards(sheet: Sheet, { cards: given }: Invoice): void {
  const all = 'owner' in given ? [given.owner] : [given.departure, given.arrival];
  const height = Math.max(...all.map(lines => cardHeight(sheet, lines)));
  sheet.makeRoom(height + 20);
  const y = sheet.y + 10;
  if ('owner' in given) card(sheet, given.owner, user, MARGIN + (WIDTH - CARD) / 2, y, height, false);
  else {
    card(sheet, given.departure, flag, MARGIN + 4, y, height, true);
    drawPicture(sheet.doc, route, MARGIN + (WIDTH - 62) / 2, y + (height - 40) / 2, 62, 40);
    card(sheet, given.arrival, flag, RIGHT - 4 - CARD, y, height, true);
  }
  sheet.y = y + height + 10;
  sheet.gap(5);
}

function table(sheet: Sheet, { columns, rows }: Invoice): void {
  const cells = (row: string[]) =>
    row.map((text, index) => ({
      content: latin(text),
      // Amounts stay on one line, however long the description is.
      styles: index ? ({ halign: 'right', cellWidth: 'wrap' } as const) : {},
    }));
  autoTable(sheet.doc, {
    head: [cells(columns)],
    body: rows.map(cells),
    theme: 'plain',
    startY: sheet.y,
    margin: { top: MARGIN, bottom: PAGE_HEIGHT - BOTTOM, left: MARGIN, right: MARGIN },
    styles: { font: 'helvetica', fontSize: 12, cellPadding: 5, textColor: '#000000', valign: 'middle' },
    headStyles: { fillColor: '#e0e0e0', fontStyle: 'bold' },
    rowPageBreak: 'avoid',
    didDrawPage: ({ cursor }) => void (sheet.y = cursor!.y),
  });
}

function totals(sheet: Sheet, { totals: lines, total }: Invoice): void {
  const width = WIDTH * 0.4;
  const x = RIGHT - width;
  const line = ({ label, text }: Line, size = 12) => {
    sheet.write(text, RIGHT, sheet.y + (size - 12) * 0.93, 12, 'bold', 1);
    const room = width - sheet.widthOf(text, 12, 'bold') - 6;
    sheet.set(size, 'bold');
    for (const part of sheet.doc.splitTextToSize(latin(label.trim()), room) as string[]) {
      sheet.write(part, x, sheet.y, size, 'bold');
      sheet.y += lineHeight(size);
    }
  };
  // A long label takes two lines.
  sheet.makeRoom(2 * DIVIDER + 2 * lines.length * lineHeight(12) + lineHeight(14) + 2.5 * MM + 2);
  sheet.divider();
  lines.forEach(given => line(given));
  if (lines.length) sheet.divider(x, width);
  line({ label: 'Total TTC', text: total }, 14);
  sheet.gap(2);
  sheet.rule(x, sheet.y, width, '#bdbdbd');
  sheet.gap(0.5);
  sheet.rule(x, sheet.y + 1, width, '#bdbdbd');
}

function foot(sheet: Sheet): void {
  const { issuerCompany, issuerStreet, issuerTown, issuerPhone, issuerMail } = settings;
  const middle = MARGIN + WIDTH / 2;
  sheet.y = BOTTOM + FOOT - 105;
  sheet.rule(MARGIN, sheet.y + DIVIDER / 2, WIDTH);
  sheet.y += DIVIDER;
  for (const name of ['KAVINDO', issuerCompany]) {
    sheet.gap(2);
    sheet.write(name, middle, sheet.y, 12, 'bold', 0.5);
    sheet.y += lineHeight(12);
  }
  const lines = [
    [t('Adresse'), `${issuerStreet} (${issuerTown})`],
    [t('Téléphone'), issuerPhone],
    [t('Email'), issuerMail],
  ];
  for (const [name, text] of lines) {
    const label = `${name}: `;
    const labelWidth = sheet.widthOf(label, 12, 'bold');
    const x = middle - (labelWidth + sheet.widthOf(text!, 12)) / 2;
    sheet.gap(1);
    sheet.write(label, x, sheet.y, 12, 'bold');
    sheet.write(text!, x + labelWidth, sheet.y);
    sheet.y += lineHeight(12);
  }
}

export function drawInvoice(invoice: Invoice): ArrayBuffer {
  const sheet = new Sheet();
  for (const draw of [header, dates, cards, table, totals]) draw(sheet, invoice);
  for (let page = 1; page <= sheet.doc.getNumberOfPages(); page++) {
    sheet.doc.setPage(page);
    foot(sheet);
  }
  return sheet.doc.output('arraybuffer');
}
