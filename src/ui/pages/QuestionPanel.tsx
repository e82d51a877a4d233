// A question with its choices, and what stands beside its words.
import type { Question } from '../../flow/dialogs';
import { InfoItem } from '../cards/InfoItem';
import { Picture } from '../cards/Picture';
import { Button } from '../fields/Button';
import css from './Dialogs.module.css';
import { ModernPanel } from './ModernDialog';

export const QuestionPanel = ({ title, message, choices, answer, picture, items, rows }: Question) => (
  <ModernPanel
    title={title}
    message={message}
    actions={choices.map(choice => (
      <Button key={choice.label} look={choice.look ?? 'main'} onClick={() => answer(choice.value)}>
        {choice.label}
      </Button>
    ))}
  >
    {picture && <Picture className={css.picture} address={picture} alt="" placeholder={null} />}
    {items?.map(item => (
      <InfoItem key={item.label} {...item} />
    ))}
    {rows && (
      <dl className={css.rows}>
        {rows.map(([what, value]) => (
          <div key={what}>
            <dt>{what}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    )}
  </ModernPanel>
);
