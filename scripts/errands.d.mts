import type { IncomingMessage } from 'node:http';

interface Reply {
  status: number;
  headers: Record<string, string>;
  body: Buffer;
}
export function createErrands(): (asked: IncomingMessage, body: Buffer, send: () => Promise<Reply>) => Promise<Reply>;
