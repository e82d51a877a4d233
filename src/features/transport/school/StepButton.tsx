// The next step of one child, until the platform has taken it.
import { observer } from 'mobx-react-lite';
import { t } from '../../../lib/translation';
import { Button } from '../../../ui/fields/Button';
import type { ChildStep } from './child-steps';
import type { DriverTrajetcontroller } from './DriverTrajetcontroller';
import css from './StepButton.module.css';

interface Props {
  trip: DriverTrajetcontroller;
  child: number | undefined;
  onStep?: (step: ChildStep, child: number | undefined) => void;
}

export const StepButton = observer(({ trip, child, onStep = trip.takeStep }: Props) => {
  const step = trip.step(child);
  if (!step) return null;
  return (
    <Button
      key={step.name}
      className={css.step}
      disabled={trip.isTaken(child)}
      onClick={() => void onStep(step, child)}
    >
      {t(step.name)}
    </Button>
  );
});
