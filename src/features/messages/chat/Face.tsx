// The picture of the other party, or a sign in its place.
import { UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { Block } from '../../../ui/cards/Blocks';
import { Picture } from '../../../ui/cards/Picture';
import css from './Face.module.css';
import type { OtherParty } from './OtherParty';

export const Face = observer(({ of: { picture } }: { of: OtherParty }) => (
  <span className={css.face}>
    {picture ? <Picture address={picture.address} alt="" placeholder={<UserRound aria-hidden />} /> : <Block />}
  </span>
));
