// The picture of a prize; a gift stands there until it has come, and when there is none.
import { Gift } from 'lucide-react';
import { Picture } from '../../ui/cards/Picture';
import css from './CustomProductImageHeader.module.css';

/** The class gives its size and its corners. */
export const CustomProductImageHeader = ({
  imageUrl,
  className,
}: {
  imageUrl?: string | undefined;
  className?: string | undefined;
}) => (
  <span className={`${css.box} ${className}`}>
    <Gift aria-hidden />
    <Picture address={imageUrl} alt="" placeholder={null} className={css.picture} />
  </span>
);
