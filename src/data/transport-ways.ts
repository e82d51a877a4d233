// How each kind of account travels, as the price service counts it and as trips name it.

const ways: Record<string, { number: number; name: string }> = {
  CONDUCTEUR: { number: 2, name: 'MOTO' },
  PARTICULIER: { number: 1, name: 'VOITURE' },
  TAXIMAN: { number: 3, name: 'TAXI' },
  SOCIETE: { number: 4, name: 'BUS' },
};

export const getTransportWay = (kind?: string): number => ways[kind ?? '']?.number ?? 2;
export const getTransportWayString = (kind?: string): string => ways[kind ?? '']?.name ?? '';
