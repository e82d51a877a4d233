// Draws the questions and the wait dialog that a page has open.
import { observer } from 'mobx-react-lite';
import type { Dialog, Question } from '../../flow/dialogs';
import type { Page } from '../../flow/page';
import { Button } from '../fields/Button';
import { InfoItem } from '../cards/InfoItem';
import { Picture } from '../cards/Picture';
import css from './Dialogs.module.css';
import { later } from './later';
import { useLeaving } from './useLeaving';
import { ModernPanel } from './ModernDialog';
import { ReasonPanel } from './ReasonPanel';
import { Spinner } from './Spinner';

const CustomDatePicker = later(async () => (await import('../fields/CustomDatePicker')).CustomDatePicker);

const Asked = ({ question }: { question: Question }) => (
  <ModernPanel
    title={question.title}
    message={question.message}
    actions={question.choices.map(choice => (
      <Button key={choice.label} look={choice.look ?? 'main'} onClick={() => question.answer(choice.value)}>
        {choice.label}
      </Button>
    ))}
  >
    {question.picture && <Picture className={css.picture} address={question.picture} alt="" placeholder={null} />}
    {question.items?.map(item => (
      <InfoItem key={item.label} {...item} />
    ))}
    {question.rows && (
      <dl className={css.rows}>
        {question.rows.map(([what, value]) => (
          <div key={what}>
            <dt>{what}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    )}
  </ModernPanel>
);

export const Dialogs = observer(({ page }: { page: Page }) => {
  const { items, leaving } = useLeaving<Dialog>(page.dialogs.slice(), 300);
  return [...leaving, ...items].map(dialog => {
    const going = leaving.includes(dialog);
    const outside = dialog.kind === 'date' ? dialog.history : dialog.kind !== 'wait' && dialog.outside;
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
    return (
      <div
        key={dialog.id}
        className={css.shade}
        data-leaving={going || undefined}
        inert={going}
        onClick={event => outside && event.target === event.currentTarget && dialog.answer()}
      >
        {dialog.kind === 'question' && <Asked question={dialog} />}
        {dialog.kind === 'reason' && <ReasonPanel {...dialog} />}
        {dialog.kind === 'date' && (
          <CustomDatePicker {...dialog} onConfirm={dialog.answer} onCancel={() => dialog.answer()} />
        )}
      </div>
    );
  });
});
