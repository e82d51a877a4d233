// What the app has asked of the platform, line by line.
import type { Entry } from '../log';
import { el } from './dom';
import { language, say } from './language';
import { simulator } from './simulator';

const KEPT = 300;
const rows = el('tbody');
const lines = el('div', { className: 'lines' }, el('table', {}, rows));
let last = 0;
/** Entries that still wait for their answer. */
const open = new Map<number, HTMLTableRowElement>();
/** What the back end has answered well: "POST /trajets". */
const answered = new Set<string>();

const line = ({ at, method, path, status, ms }: Entry) =>
  el(
    'tr',
    { data: { state: status === undefined ? 'open' : status >= 400 || status === 0 ? 'bad' : 'good' } },
    el('td', {}, new Date(at).toLocaleTimeString(language)),
    el('td', {}, method),
    el('td', {}, path),
    el('td', {}, status === undefined ? '…' : status === 0 ? say('coupée', 'cut off') : String(status)),
    el('td', {}, ms === undefined ? '' : `${Math.round(ms)} ms`),
  );

const TITLE = say('Ce que l’application demande à la plateforme', 'What the app asks of the platform');

export const log = {
  box: el('section', { className: 'log', role: 'log', ariaLabel: TITLE }, el('h2', {}, TITLE), lines),
  hasAsked: (call: string) => answered.has(call),
  async update() {
    const after = Math.min(last, ...[...open.keys()].map(id => id - 1));
    const entries = await simulator.network.log({ after });
    const isAtEnd = lines.scrollTop + lines.clientHeight >= lines.scrollHeight - 20;
    for (const entry of entries) {
      const { id, method, path, status = 0 } = entry;
      if (status >= 200 && status < 300) answered.add(`${method} ${path.replace('/api', '')}`);
      const drawn = line(entry);
      const old = open.get(id);
      if (old) old.replaceWith(drawn);
      else if (id > last) rows.append(drawn);
      if (entry.status === undefined) open.set(id, drawn);
      else open.delete(id);
    }
    last = Math.max(last, entries.at(-1)?.id ?? 0);
    while (rows.children.length > KEPT) rows.firstChild!.remove();
    if (isAtEnd) lines.scrollTop = lines.scrollHeight;
  },
};
