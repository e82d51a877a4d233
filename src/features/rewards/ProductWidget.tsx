// A prize in the shop; a tap opens its exchange.
import { Pointer } from 'lucide-react';
import type { LotGamification } from '../../records/statistics';
import { CustomProductImageHeader } from './CustomProductImageHeader';
import { Points } from './Points';
import css from './ProductWidget.module.css';

interface Props {
  lot: LotGamification;
  /** Is given the card's picture, which moves into what opens. */
  onOpen: (picture: Element) => void;
}

export const ProductWidget = ({ lot, onOpen }: Props) => (
  <button type="button" className={css.card} onClick={event => onOpen(event.currentTarget.firstElementChild!)}>
    <CustomProductImageHeader imageUrl={lot.image} className={css.picture} />
    <span className={css.name}>{lot.libelle}</span>
    <Points count={lot.seuil_points} />
    <Pointer className={css.badge} aria-hidden />
  </button>
);
