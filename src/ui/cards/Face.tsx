// Somebody's photo in a disc, or a sign in its place.
import { UserRound } from 'lucide-react';
import { Block } from './Blocks';
import css from './Face.module.css';
import { Picture } from './Picture';

interface Props {
  /** None of somebody who shows none. */
  address: string | undefined;
  /** The address itself is still on its way. */
  isComing?: boolean;
  className?: string;
}
export const Face = ({ address, isComing = false, className = '' }: Props) => (
  <span className={`${css.face} ${className}`}>
    {isComing ? <Block /> : <Picture address={address} alt="" placeholder={<UserRound aria-hidden />} />}
  </span>
);
