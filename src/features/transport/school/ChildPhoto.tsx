// A child's photo in a ring. It never stays on the phone.
import { Baby } from 'lucide-react';
import { Picture } from '../../../ui/cards/Picture';
import css from './ChildPhoto.module.css';

export const ChildPhoto = ({ address }: { address: string | undefined }) => (
  <span className={css.photo}>
    <Picture address={address} alt="" isKept={false} before="placeholder" placeholder={<Baby aria-hidden />} />
  </span>
);
