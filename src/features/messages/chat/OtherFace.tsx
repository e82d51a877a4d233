// The picture of somebody the driver writes with.
import { observer } from 'mobx-react-lite';
import { Face } from '../../../ui/cards/Face';
import css from './InboxItem.module.css';
import type { OtherParty } from './OtherParty';

export const OtherFace = observer(({ other: { picture } }: { other: OtherParty }) => (
  <Face className={picture === null ? css.missing : ''} address={picture?.address} isComing={picture === undefined} />
));
