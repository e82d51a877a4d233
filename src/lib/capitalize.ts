// How the name fields of forms rewrite what is typed: the first letter large, all others small.

export const CapitalizeFirstLetterFormatter = {
  formatEditUpdate: (text: string): string => text.slice(0, 1).toUpperCase() + text.slice(1).toLowerCase(),
};
