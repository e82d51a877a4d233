export const tools: { cache: string; library: string; asm: string; json: string };
export function hasAndroidTools(isTried?: boolean): boolean;
