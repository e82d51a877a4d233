import type { Readable } from 'node:stream';

interface Asked {
  method?: string | undefined;
  url?: string | undefined;
  headers: Record<string, string | string[] | undefined>;
}
export interface Reply {
  status: number;
  headers: Record<string, string | string[] | undefined>;
  body: Buffer;
}
export function readAll(stream: Readable): Promise<Buffer | undefined>;
export function createErrands(limits?: {
  kept?: number;
  room?: number;
}): (asked: Asked, body: Buffer, send: () => Promise<Reply>) => Promise<Reply>;
