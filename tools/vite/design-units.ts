// Sizes of the design in CSS Modules: `padding: 8h 12w` becomes lengths that grow with the screen.
import type { Plugin } from 'vite';

// Quoted texts, addresses and comments are matched first, so that they stay as they are.
const SIZE = /"[^"]*"|'[^']*'|url\([^)]*\)|\/\*[\s\S]*?\*\/|(?<![\w#.-])(-?\d*\.?\d+)(w|h|r|sp)\b/g;

const TEXT_SIZE = /(?<=font-size: )calc\([\d.]+ \* var\(--sp\)\)/g;

/** The base style defines --w, --h, --r and --sp. No text is too small to be read on a narrow phone. */
const withUnits = (css: string) =>
  css
    .replace(SIZE, (found: string, size?: string, unit?: string) => (unit ? `calc(${size} * var(--${unit}))` : found))
    .replace(TEXT_SIZE, 'max(12px, $&)');

export const designUnits = (): Plugin => ({
  name: 'design-units',
  enforce: 'pre',
  transform: (code, id) => (/\.module\.css($|\?)/.test(id) ? withUnits(code) : undefined),
});
