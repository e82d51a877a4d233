// The identity form that a new driver meets on the way to the home screen.
import { observer } from 'mobx-react-lite';
import { useLayoutEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Certified } from './Certified';
import css from './ForceUpdateProfilIdentity.module.css';
import { _ForceUpdateProfilIdentityState } from './ForceUpdateProfilIdentity.state';
import { IdentityForm } from './IdentityForm';

export default observer(({ page }: ScreenProps<'ForceUpdateProfilIdentity'>) => {
  const state = useOwnState(_ForceUpdateProfilIdentityState, page);
  const main = useRef<HTMLElement>(null);
  // It opens at its lower end, where the next button stands.
  useLayoutEffect(() => void main.current?.scrollTo(0, main.current.scrollHeight), []);
  return (
    <ConnectionGuard>
      <main className={css.page} ref={main}>
        <h1>{t('Informations manquantes')}</h1>
        <Certified text={t("Sécurité data certifiée par l'APDP")} />
        <IdentityForm
          form={state.form}
          professionIn={2}
          isSending={state.isSending}
          next={state.next}
          submit={state.submit}
        />
      </main>
    </ConnectionGuard>
  );
});
