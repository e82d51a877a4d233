// Stands in the place of the button once nothing is left to do, and tells why.
import { Ban, CircleCheck } from 'lucide-react';
import { Foot } from '../../ui/pages/Foot';
import css from './Over.module.css';

export const Over = ({ text, isCancelled = false }: { text: string; isCancelled?: boolean }) => {
  const Icon = isCancelled ? Ban : CircleCheck;
  return (
    <Foot>
      <p className={css.over} role="status" data-cancelled={isCancelled}>
        <Icon aria-hidden />
        {text}
      </p>
    </Foot>
  );
};
