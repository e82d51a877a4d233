// Reads an address that may be none. `URL.canParse` would tell, but the oldest browsers that open the app do not know it.

export function readAddress(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}
