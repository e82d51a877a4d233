// How a transfer to the driver is written: its state, its colour and its day.
import { CapitalizeFirstLetterFormatter } from '../../lib/capitalize';
import { Stamp } from '../../lib/stamp';
import { t, translation } from '../../lib/translation';
import type { Label } from '../../lib/translation';

const capitalize = CapitalizeFirstLetterFormatter.formatEditUpdate;

const labels: Readonly<Record<string, Label>> = {
  paid: 'Payé',
  pending: 'En attente',
  processing: 'En cours',
  canceled: 'Annulé',
  annule: 'Annulé',
  annulé: 'Annulé',
};

export function formatStatus(status?: string): string {
  if (!status) return t('Inconnu');
  const label = labels[status.toLowerCase()];
  return label ? t(label) : translation.find(capitalize(status));
}

const colours: Readonly<Record<string, readonly string[]>> = {
  green: ['succes', 'succès', 'success', 'paid'],
  orange: ['en cours', 'pending', 'en attente', 'processing'],
  red: ['échec', 'echoué', 'echec', 'failed', 'annule', 'annulé', 'canceled'],
};

/** Not the labels' table: "success" is green, and stands as it is. */
export function getStatusColor(status = ''): string {
  const isOf = ([, all]: [string, readonly string[]]) => all.includes(status.toLowerCase());
  return Object.entries(colours).find(isOf)?.[0] ?? 'grey';
}

const DAY = 86_400_000;

/** By whole periods of 24 hours: last night is still today in the morning. */
export function formatShortDate(text = ''): string {
  const at = Stamp.parse(text);
  if (!at) return text;
  const days = Math.trunc((Date.now() - at.instant) / DAY);
  if (days === 0) return t("Aujourd'hui");
  if (days === 1) return t('Hier');
  const { locale } = translation;
  if (days < 7) return capitalize(at.toLocal().format(locale, { weekday: 'long' }));
  return `${at.toLocal().day} ${at.toLocal().format(locale, { month: 'short' })}`;
}

/** "1 234 567" */
export const formatAmount = (amount = 0): string => String(Math.trunc(amount)).replace(/\B(?=(\d{3})+$)/g, ' ');
