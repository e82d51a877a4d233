export function buildAndroidPackage(address: string, out: string): string;
