// The figures of a ride's invoice as the driver reads them; most come from the back end, a few are differences of them.
import {
  Clock,
  Coins,
  Gift,
  Hourglass,
  MapPin,
  Pause,
  ReceiptText,
  ShieldCheck,
  TrafficCone,
  Wallet,
} from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { formatTime, realText } from '../../lib/formats';
import { settings } from '../../lib/settings';
import type { FactureVtc } from '../../records/ride';

export interface DetailRow {
  label: string;
  value: string;
  icon: LucideIcon;
  sub?: string;
}
export type SumRow = [label: string, value: string];

export const francs = (amount: number): string => `${amount} F`;

export const rideRows = (facture: FactureVtc): DetailRow[] => [
  { label: 'Haut le pied', value: realText(facture.hlp?.distance ?? 0), sub: 'en km', icon: MapPin },
  { label: "Durée d'attente HLP", value: formatTime(facture.attente?.duree ?? 0), icon: Hourglass },
  { label: 'Distance de la course', value: realText(facture.distance_parcourue), sub: 'en km', icon: MapPin },
  { label: 'Durée de la course', value: formatTime(facture.duree_course), icon: Clock },
  { label: 'Durée de pauses', value: formatTime(facture.pauses?.duree ?? 0), icon: Pause },
  { label: 'Nombre de péages', value: String(facture.nbr_peages), icon: TrafficCone },
];

export function priceRows(facture: FactureVtc, typeCourse: string): DetailRow[] {
  const row = (label: string, amount: number, icon: LucideIcon) => ({ label, value: francs(amount), icon });
  return [
    row('Haut le pied', facture.hlp?.cout ?? 0, MapPin),
    row('Attente HLP', facture.attente?.cout ?? 0, Hourglass),
    row('Pauses', facture.pauses?.cout ?? 0, Pause),
    ...(typeCourse === 'NORMAL' ? [row('Distance course', facture.cout_sur_distance, MapPin)] : []),
    ...(typeCourse === 'HORAIRE' ? [row('Durée course', facture.cout_sur_temps, Clock)] : []),
    row('Montant dû', facture.montant_du, ReceiptText),
    row(`Assurances ${settings.insurer}`, facture.assurance ?? 0, ShieldCheck),
    row('Montant péages', facture.montant_peages, TrafficCone),
  ];
}

/** How the passenger paid; somebody met on the road has no wallet. */
export function paymentRows({ cout_total, cout_reduit, paiement_wallet, passager }: FactureVtc): DetailRow[] {
  const value = francs(cout_reduit ?? cout_total);
  return [
    ...(cout_reduit === undefined ? [] : [{ label: 'Réduction', value: francs(cout_total - cout_reduit), icon: Gift }]),
    paiement_wallet && passager
      ? { label: 'Réglé par portefeuille', value, icon: Wallet }
      : { label: 'Réglé en espèces', value, icon: Coins },
  ];
}

export function shareRows(facture: FactureVtc): SumRow[] {
  const { cout_total, assurance = 0, commission_client } = facture;
  return [
    ['Montant total', francs(cout_total)],
    ['Assurances', `-${francs(assurance)}`],
    ['Total sans assurances', francs(cout_total - assurance)],
    [`Commission passager (${facture.pourcentageClient}%)`, `-${francs(commission_client)}`],
    ['Total sans Commission passager', francs(cout_total - assurance - commission_client)],
    [`Commission Zuri (${facture.pourcentageConducteur}%)`, `-${francs(facture.commission_conducteur)}`],
    [`Commission parrain (${facture.pourcentage_parrain}%)`, `-${francs(facture.montant_parrain)}`],
    ['Total Zuri', francs(facture.cout_conducteur)],
  ];
}
