// Draws the questions and the wait dialog that a page has open.
import { observer } from 'mobx-react-lite';
import type { Dialog } from '../../flow/dialogs';
import type { Page } from '../../flow/page';
import css from './Dialogs.module.css';
import { loadLater } from './load-later';
import { useLeaving } from './useLeaving';
import { Spinner } from './Spinner';

const QuestionPanel = loadLater(async () => (await import('./QuestionPanel')).QuestionPanel, 'or when shown');
const ReasonPanel = loadLater(async () => (await import('./ReasonPanel')).ReasonPanel, 'or when shown');
const CustomDatePicker = loadLater(
  async () => (await import('../fields/CustomDatePicker')).CustomDatePicker,
  'or when shown',
);

export const Dialogs = observer(({ page }: { page: Page }) => {
  const { items, leaving } = useLeaving<Dialog>(page.dialogs.slice(), 300);
  return [...leaving, ...items].map(dialog => {
    const going = leaving.includes(dialog);
    if (dialog.kind === 'wait')
      return going ? null : (
        <div
          key={dialog.id}
          className={css.shade}
          data-kind="wait"
          role="alertdialog"
          aria-busy
          aria-label={dialog.message}
        >
          <div className={css.wait}>
            <Spinner size={34} isSilent />
            {dialog.message}
          </div>
        </div>
      );
    const outside = dialog.kind === 'date' ? dialog.history : dialog.outside;
    return (
      <div
        key={dialog.id}
        className={css.shade}
        data-leaving={going || undefined}
        inert={going}
        onClick={event => outside && event.target === event.currentTarget && dialog.answer()}
      >
        {dialog.kind === 'question' && <QuestionPanel {...dialog} />}
        {dialog.kind === 'reason' && <ReasonPanel {...dialog} />}
        {dialog.kind === 'date' && (
          <CustomDatePicker {...dialog} onConfirm={dialog.answer} onCancel={() => dialog.answer()} />
        )}
      </div>
    );
  });
});
