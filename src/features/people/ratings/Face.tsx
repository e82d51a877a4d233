// The photo of somebody who is rated, or a sign in its place.
import { UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Reading } from '../../../flow/reading';
import type { UserDetailsObject } from '../../../records/statistics';
import { Block } from '../../../ui/cards/Blocks';
import { Picture } from '../../../ui/cards/Picture';
import css from './Face.module.css';

export const Photo = ({ address, className = '' }: { address: string | undefined; className?: string | undefined }) => (
  <span className={`${css.face} ${className}`}>
    <Picture address={address} alt="" placeholder={<UserRound aria-hidden />} />
  </span>
);

interface Props {
  of: Reading<UserDetailsObject>;
  className?: string | undefined;
}
export const Face = observer(({ of: { answer, hasFailed }, className }: Props) =>
  answer || hasFailed ? (
    <Photo className={className} address={answer?.profile} />
  ) : (
    <span className={`${css.face} ${className}`}>
      <Block />
    </span>
  ),
);
