// The lower edge of a page, where its main buttons stay in reach of the thumb while the rest scrolls.
import type { ReactNode } from 'react';
import css from './Foot.module.css';

export const Foot = ({ children }: { children: ReactNode }) => <footer className={css.foot}>{children}</footer>;
