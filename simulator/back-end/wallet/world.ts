// The drivers' wallets: the balance is always the sum of the paid lines.
import { createHmac } from 'node:crypto';
import type { Account } from '../accounts/world';
import { dayOf, iso, refuse } from '../core';
import type { JsonObject } from '../core';
import type { World } from '../world';
import { createIntents } from './intents';

type LineState = 'PAYER' | 'ATTENTE' | 'ERROR';
interface Line {
  id: number;
  owner: number;
  at: number;
  /** Always positive; `incoming` tells the direction. */
  amount: number;
  incoming: boolean;
  /** Shown as the line's title. */
  title: string;
  way: string;
  state: LineState;
  /** When a waiting line is paid by itself. */
  due?: number;
  ride?: number;
  /** The provider's reference of a card payment. */
  reference?: string;
  /** A withdrawal, which the history of transfers shows too. */
  transfer?: boolean;
}

export function createWallet({ core }: World) {
  const lines: Line[] = [];
  const minimums = new Map<number, number>();

  const intents = createIntents();

  function linesOf(owner: Account): Line[] {
    const own = lines.filter(line => line.owner === owner.id);
    for (const line of own) if (line.state === 'ATTENTE' && line.due! <= core.now()) line.state = 'PAYER';
    return own;
  }
  const balance = (owner: Account) =>
    linesOf(owner).reduce(
      (sum, line) => (line.state === 'PAYER' ? sum + (line.incoming ? line.amount : -line.amount) : sum),
      0,
    );
  const minimum = (owner: Account) => minimums.get(owner.id) ?? 500;

  function book(
    owner: Account,
    line: Omit<Line, 'id' | 'owner' | 'at' | 'state'> & Partial<Pick<Line, 'at' | 'state'>>,
  ): Line {
    const made: Line = { id: core.nextId(), owner: owner.id, at: core.now(), state: 'PAYER', ...line };
    lines.push(made);
    return made;
  }
  const amountOf = (given: unknown): number => {
    const amount = Number(given);
    return Number.isInteger(amount) && amount > 0 ? amount : refuse(400, 'Veuillez saisir un montant valide.');
  };

  /** Names a payment in addresses that need no token. */
  const paymentKey = (id: number) =>
    createHmac('sha256', 'simulator').update(`payment ${id}`).digest('hex').slice(0, 24);

  return {
    paymentKey,
    paymentOf: (key: string) => lines.find(line => paymentKey(line.id) === key) ?? refuse(404, 'Paiement introuvable.'),
    lines,
    balance,
    minimum,
    setMinimum: (owner: number, amount: number) => void minimums.set(owner, amount),
    book,
    topUp: (owner: Account, amount: unknown, way: string, more: Partial<Line> = {}) =>
      book(owner, { amount: amountOf(amount), incoming: true, title: 'Recharge', way, ...more }),
    intents,
    /** What waits for somebody else: a transfer, a checkout, an operator. The end of a card payment comes from the app. */
    waiting: (owner: Account) => linesOf(owner).filter(line => line.state === 'ATTENTE' && line.way !== 'CARTE'),
    settle: (id: number, isPaid: boolean) => {
      const line = lines.find(line => line.id === id) ?? refuse(404, 'Transaction introuvable.');
      if (line.state === 'ATTENTE') line.state = isPaid ? 'PAYER' : 'ERROR';
    },
    /** The end of a card payment that was begun; a payment counts once, however often its end is told. */
    settleTopUp: (owner: Account, id: unknown, state: LineState, reference: string) => {
      const line = linesOf(owner).find(line => line.id === Number(id)) ?? refuse(404, 'Transaction introuvable.');
      if (line.state === 'ATTENTE') Object.assign(line, { state, reference });
    },
    withdraw: (owner: Account, given: unknown) => {
      const amount = amountOf(given);
      if (amount < 500) refuse(400, 'Le montant minimum d’un retrait est de 500 FCFA.');
      const waiting = linesOf(owner).filter(line => line.transfer && line.state === 'ATTENTE');
      const promised = waiting.reduce((sum, line) => sum + line.amount, 0);
      if (balance(owner) - promised - amount < 100) refuse(409, 'Votre solde est insuffisant pour ce retrait.');
      return book(owner, {
        amount,
        incoming: false,
        title: 'Retrait',
        way: 'MOBILE MONEY',
        state: 'ATTENTE',
        transfer: true,
      });
    },
    record: (owner: Account): JsonObject => ({
      wallet: { id: owner.id + 200_000, solde: balance(owner) },
      transactions: linesOf(owner)
        .toSorted((a, b) => b.at - a.at || b.id - a.id)
        .map(line => ({
          id: line.id,
          montant: line.amount,
          modePaiement: line.way,
          statut: line.state,
          date: iso(line.at),
          dateHeure: iso(line.at),
          factureId: line.reference ?? null,
          idSender: line.incoming ? null : owner.id,
          idReceiver: line.incoming ? owner.id : null,
          type: 'VTC',
          typeTransaction: 'WALLET',
          sousType: line.title,
          description: line.ride ? `Course n° ${line.ride}` : line.title,
          sens: line.incoming ? 'ENTREE' : 'SORTIE',
          type_operation: line.incoming ? 'CREDIT' : 'DEBIT',
        })),
      solde_minimum: minimum(owner),
    }),
    transfers: (owner: Account, day: string): JsonObject => ({
      transaction: [],
      virementsTraites: linesOf(owner)
        .filter(line => line.transfer && dayOf(line.at) === day)
        .map(line => ({
          id: line.id,
          montant: line.amount,
          modePaiement: line.way,
          statut: { PAYER: 'paid', ATTENTE: 'en attente', ERROR: 'échec' }[line.state],
          dateVirement: iso(line.at),
          typeVirement: 'VIREMENT',
          categorie: line.title,
        })),
    }),
  };
}
