// A page of cards that scroll beneath its bar.
import type { ReactNode } from 'react';
import css from './CardsPage.module.css';
import { Column } from './Column';
import { TopBar } from './TopBar';

interface Props {
  title: string;
  end?: ReactNode;
  children: ReactNode;
}

export const CardsPage = ({ title, end, children }: Props) => (
  <main className={css.page}>
    <TopBar title={title}>{end}</TopBar>
    <Column>{children}</Column>
  </main>
);
