// Makes the icon package smaller: as delivered, each line of an icon has a name of its own, and the code around them is as
// large as twenty icons.
import type { Plugin } from 'vite';

const PACKAGE = /node_modules\/lucide-react\/.*\/(icons\/|createLucideIcon\.)/;

const CREATE = `
import { createElement } from 'react';
export default ({ node }) => ({ size = 24, color = 'currentColor', strokeWidth = 2, children, ...rest }) =>
  createElement(
    'svg',
    {
      width: size,
      height: size,
      viewBox: '0 0 24 24',
      fill: 'none',
      stroke: color,
      strokeWidth,
      strokeLinecap: 'round',
      strokeLinejoin: 'round',
      'aria-hidden': rest['aria-label'] ? undefined : true,
      ...rest,
    },
    ...node.map(([tag, line]) => createElement(tag, line)),
    children,
  );
`;

export const icons = (): Plugin => ({
  name: 'icons',
  apply: 'build',
  enforce: 'pre',
  load: id => (PACKAGE.test(id) && id.includes('createLucideIcon') ? CREATE : undefined),
  transform: (code, id) => (PACKAGE.test(id) ? code.replaceAll(/, key: "\w+"/g, '') : undefined),
});
