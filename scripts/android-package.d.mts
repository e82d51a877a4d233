export function prepareAndroidProject(address: string, out: string): void;
export function buildAndroidPackage(out: string): string;
