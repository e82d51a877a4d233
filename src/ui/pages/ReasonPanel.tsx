// The question for a reason in the driver's own words.
import { observer } from 'mobx-react-lite';
import type { ReasonQuestion } from '../../flow/dialogs';
import { Button } from '../fields/Button';
import { ModernPanel } from './ModernDialog';
import css from './ReasonPanel.module.css';

export const ReasonPanel = observer(({ title, message = '', hint, yes, no, reason, answer }: ReasonQuestion) => (
  <ModernPanel
    title={title}
    message={message}
    actions={
      <>
        {no && (
          <Button look="refuse" onClick={() => answer()}>
            {no}
          </Button>
        )}
        <Button onClick={() => reason.test() && answer(reason.text)}>{yes}</Button>
      </>
    }
  >
    <textarea
      className={css.reason}
      rows={5}
      placeholder={hint}
      aria-label={hint ?? title}
      value={reason.text}
      aria-invalid={reason.fault !== undefined}
      onChange={event => reason.type(event.currentTarget.value)}
    />
    <p className={css.fault} role="alert">
      {reason.fault}
    </p>
  </ModernPanel>
));
