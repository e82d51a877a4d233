// Pictures and documents that the platform keeps: what was sent, and drawn ones for the seeded people and vehicles.
import { createHash } from 'node:crypto';
import { refuse } from '../core';
import { draw } from './pictures';
import type { Drawing } from './pictures';
import type { World } from '../world';

interface StoredFile {
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
}

const typeOf = (bytes: Uint8Array): string | undefined => {
  const start = Buffer.from(bytes.subarray(0, 12)).toString('latin1');
  if (start.startsWith('\x89PNG')) return 'image/png';
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  if (start.startsWith('RIFF') && start.endsWith('WEBP')) return 'image/webp';
  if (start.startsWith('%PDF')) return 'application/pdf';
  return undefined;
};

export function createFiles({ core }: World) {
  const files = new Map<string, () => StoredFile>();
  return {
    /** Keeps a file under a name that nobody can guess, and gives that name. */
    keep(bytes: Uint8Array<ArrayBuffer>, expected: 'image' | 'application'): string {
      const type = typeOf(bytes);
      if (!type?.startsWith(expected)) {
        refuse(400, expected === 'image' ? 'Ce fichier n’est pas une image.' : 'Ce fichier n’est pas un PDF.');
      }
      const code = createHash('sha256').update(bytes).update(String(core.nextId())).digest('hex').slice(0, 32);
      files.set(code, () => ({ bytes, type }));
      return code;
    },
    /** A drawn picture; it is painted when somebody first looks at it. */
    drawn(drawing: Drawing, variant: number): string {
      const code = createHash('sha256').update(`${drawing} ${variant}`).digest('hex').slice(0, 32);
      files.set(code, () => {
        const file = { bytes: draw(drawing, variant), type: 'image/png' };
        files.set(code, () => file);
        return file;
      });
      return code;
    },
    open: (code: string | undefined): StoredFile => files.get(code ?? '')?.() ?? refuse(404, 'Fichier introuvable.'),
    address: (code: string | undefined) => (code === undefined ? null : `${core.address}/files/${code}`),
  };
}
