// Asks the driver why the ride is to be cancelled: without a reason it is not.
import { observer } from 'mobx-react-lite';
import type { Entry } from '../../flow/entry';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { ModernDialog } from '../../ui/pages/ModernDialog';
import css from './CancelReason.module.css';

interface Props {
  reason: Entry;
  onCancel: () => void;
  onConfirm: () => void;
}

export const CancelReason = observer(({ reason, onCancel, onConfirm }: Props) => (
  <ModernDialog
    title={t("Motif de l'annulation")}
    onClose={onCancel}
    actions={[
      <Button key="cancel" look="refuse" onClick={onCancel}>
        {t('Annuler')}
      </Button>,
      <Button key="confirm" onClick={onConfirm}>
        {t('Valider')}
      </Button>,
    ]}
  >
    <textarea
      className={css.reason}
      rows={5}
      placeholder={t('Veuillez renseigner le motif ici')}
      value={reason.text}
      aria-invalid={reason.fault !== undefined}
      onChange={event => reason.type(event.currentTarget.value)}
    />
    <p className={css.fault} role="alert">
      {reason.fault}
    </p>
  </ModernDialog>
));
