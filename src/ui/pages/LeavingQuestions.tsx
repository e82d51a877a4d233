// Asks a driver who wants to leave the account whether they mean it.
import { TriangleAlert } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { AccountDeletion, SignOut } from '../../tasks/leave-account';
import { t } from '../../lib/translation';
import { Button } from '../fields/Button';
import css from './LeavingQuestions.module.css';
import { ModernDialog } from './ModernDialog';

/** A tap beside it closes it, where `outside` does not forbid it. */
export const SignOutQuestion = observer(({ signOut, outside = true }: { signOut: SignOut; outside?: boolean }) =>
  !signOut.isAsking ? null : (
    <ModernDialog
      title={t('Déconnexion')}
      message={t('Voulez-vous vraiment vous déconnecter ?')}
      onClose={signOut.close}
      outside={outside}
      actions={
        <>
          <Button look="refuse" onClick={signOut.close}>
            {t('Non')}
          </Button>
          <Button onClick={() => void signOut.confirm()}>{t('Oui')}</Button>
        </>
      }
    >
      <label className={css.keep}>
        <input type="checkbox" checked={signOut.isKept} onChange={signOut.toggle} />
        {t('Garder ma session active')}
      </label>
    </ModernDialog>
  ),
);

export const DeletionQuestion = observer(({ deletion }: { deletion: AccountDeletion }) =>
  !deletion.isAsking ? null : (
    <ModernDialog
      title={t('Suppression de compte')}
      onClose={deletion.close}
      actions={
        <>
          <Button look="refuse" onClick={() => void deletion.confirm()}>
            {t('OUI')}
          </Button>
          <Button onClick={deletion.close}>{t('NON')}</Button>
        </>
      }
    >
      <TriangleAlert className={css.warning} aria-hidden />
      <p className={css.question}>
        {t('Cette action est irréversible. Voulez-vous vraiment supprimer votre compte ?')}
      </p>
    </ModernDialog>
  ),
);
