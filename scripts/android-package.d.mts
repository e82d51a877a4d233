export function prepareAndroidProject(folder: string, address: string, out: string): void;
export function buildAndroidPackage(out: string): string;
