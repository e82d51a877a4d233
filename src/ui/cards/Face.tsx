// Somebody's photo in a disc, or a sign in its place.
import { UserRound } from 'lucide-react';
import css from './Face.module.css';
import { Picture, Ring } from './Picture';

interface Props {
  /** None of somebody who shows none. */
  address: string | undefined;
  /** The address itself is still on its way. */
  isComing?: boolean;
  className?: string;
}
export const Face = ({ address, isComing = false, className = '' }: Props) => (
  <span className={`${css.face} ${className}`}>
    {isComing ? <Ring /> : <Picture address={address} alt="" before="ring" placeholder={<UserRound aria-hidden />} />}
  </span>
);
