// Reads the text back out of a PDF invoice, for tests.
import { inflateSync } from 'node:zlib';

const STREAM = /<<[^>]*\/FlateDecode[^>]*>>\s*stream\r?\n/g;
const windows = new TextDecoder('windows-1252');

export function textsOf(pdf: Uint8Array): string[] {
  const written = Buffer.from(pdf).toString('latin1');
  return [...written.matchAll(STREAM)].flatMap(({ 0: start, index }) => {
    const drawn = inflateSync(pdf.subarray(index + start.length)).toString('latin1');
    return [...drawn.matchAll(/\(((?:\\.|[^\\)])*)\) Tj/g)].map(([, text]) =>
      windows.decode(Buffer.from(text!.replace(/\\(.)/g, '$1'), 'latin1')),
    );
  });
}
