// The network: the log of requests, and the next answer of a path.
import type { Entry } from '../log';
import { action, choice, el, field, row } from './dom';
import { simulator } from './simulator';

const path = el('input', { placeholder: '/me', ariaLabel: 'Chemin' });
const status = el('input', { type: 'number', placeholder: '200' });
const body = el('textarea', { placeholder: '{ "message": "…" }', rows: 3 });
const delay = el('input', { type: 'number', placeholder: '0', step: '500' });
const kind = choice({ answer: 'Une réponse', none: 'Aucune réponse', lost: 'Réponse perdue' }, 'answer');

async function choose() {
  if (!path.value.startsWith('/')) throw new Error('Le chemin commence par « / ».');
  await simulator.network.nextAnswer({
    path: path.value,
    none: kind.value() === 'none',
    lost: kind.value() === 'lost',
    ...(status.value && { status: Number(status.value) }),
    ...(body.value.trim() && { body: JSON.parse(body.value) }),
    ...(delay.value && { delay: Number(delay.value) }),
  });
  return `La prochaine réponse de ${path.value} est choisie`;
}

export const networkPanel = {
  name: 'Réseau',
  box: el(
    'div',
    { className: 'columns' },
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Prochaine réponse'),
      field('Chemin', path),
      kind.box,
      field('Statut', status),
      field('Attente', delay, 'ms'),
      row(action('Choisir', choose)),
    ),
    el(
      'div',
      { className: 'card' },
      el('h2', {}, 'Corps de la réponse'),
      body,
      el('p', { className: 'quiet' }, 'Du JSON, ou rien. Seule une attente laisse la vraie réponse suivre.'),
    ),
  ),
};

const rows = el('tbody');
const KEPT = 300;
let last = 0;
/** Entries that still wait for their answer. */
const open = new Map<number, HTMLTableRowElement>();

const line = ({ at, method, path, status, ms }: Entry) =>
  el(
    'tr',
    { data: { state: status === undefined ? 'open' : status >= 400 || status === 0 ? 'bad' : 'good' } },
    el('td', {}, new Date(at).toLocaleTimeString('fr-FR')),
    el('td', {}, method),
    el('td', {}, path),
    el('td', {}, status === undefined ? '…' : status === 0 ? 'coupée' : String(status)),
    el('td', {}, ms === undefined ? '' : `${Math.round(ms)} ms`),
  );

export const log = {
  box: el('div', { className: 'log', role: 'log', ariaLabel: 'Journal des requêtes' }, el('table', {}, rows)),
  async update() {
    const after = Math.min(last, ...[...open.keys()].map(id => id - 1));
    const entries = await simulator.network.log({ after });
    const isAtEnd = this.box.scrollTop + this.box.clientHeight >= this.box.scrollHeight - 20;
    for (const entry of entries) {
      const drawn = line(entry);
      const old = open.get(entry.id);
      if (old) old.replaceWith(drawn);
      else if (entry.id > last) rows.append(drawn);
      if (entry.status === undefined) open.set(entry.id, drawn);
      else open.delete(entry.id);
    }
    last = Math.max(last, entries.at(-1)?.id ?? 0);
    while (rows.children.length > KEPT) rows.firstChild!.remove();
    if (isAtEnd) this.box.scrollTop = this.box.scrollHeight;
  },
};
