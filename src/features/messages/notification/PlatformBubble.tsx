// What the platform says: its bubble with the time, and the values that a notification carries.
import type { ReactNode } from 'react';
import type { AppNotification } from '../../../data/documents/queries';
import { Bubble } from '../../../ui/cards/Bubble';
import { Logo } from '../../../ui/pages/Logo';
import { timeOf } from '../times';

/** A value as it was received; nothing where there is none. */
export const textOf = ({ data }: AppNotification, key: string): string => {
  const value = data?.[key];
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
};

export const PlatformBubble = ({ at, children }: { at?: Date; children: ReactNode }) => (
  <Bubble face={<Logo />} foot={at && <time>{timeOf(at)}</time>}>
    {children}
  </Bubble>
);
