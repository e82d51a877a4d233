// The question for a reason in the driver's own words.
import { observer } from 'mobx-react-lite';
import type { ReasonQuestion } from '../../flow/dialogs';
import { showMessage } from '../../flow/messages';
import { Button } from '../fields/Button';
import { ModernPanel } from './ModernDialog';
import css from './ReasonPanel.module.css';

export const ReasonPanel = observer(({ title, message = '', hint, yes, no, reason, answer }: ReasonQuestion) => {
  const confirm = () => {
    if (reason.test()) answer(reason.text);
    else void showMessage(reason.fault!, 'error');
  };
  return (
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
          <Button onClick={confirm}>{yes}</Button>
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
    </ModernPanel>
  );
});
