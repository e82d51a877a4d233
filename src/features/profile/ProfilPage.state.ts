// The driver's own page: which section is open, and the ways out of the account.
import { makeAutoObservable } from 'mobx';
import { wholeAccount } from '../../data/refresh';
import { repository } from '../../data/repository';
import { saying } from '../../flow/errors';
import { AccountDeletion, SignOut } from '../../tasks/leave-account';
import { showMessage } from '../../flow/messages';
import type { Page } from '../../flow/page';
import { t } from '../../lib/translation';
import { ProfilAssuranceStore } from './ProfilAssuranceStore';
import { _ProfilIdentityTabState } from './ProfilIdentityTab.state';

export type Section = 'identity' | 'preferences' | 'received' | 'insurance' | 'vehicles' | 'written';

export class _ProfilPageState {
  section: Section | undefined;
  readonly identity: _ProfilIdentityTabState;
  readonly insurance: ProfilAssuranceStore;
  readonly signOut = new SignOut();
  readonly deletion: AccountDeletion;

  constructor(page: Page<'ProfilPage'>) {
    this.identity = new _ProfilIdentityTabState(page);
    this.insurance = new ProfilAssuranceStore(page);
    this.deletion = new AccountDeletion(page, {
      wait: () => t('Suppression du compte en cours...'),
      succeeded: () => showMessage(t('Votre compte a été supprimé avec succès'), 'success'),
      failed: error => saying(t('Une erreur est survenue lors de la suppression du compte'))(error),
    });
    const parts = { identity: false, insurance: false, signOut: false, deletion: false };
    makeAutoObservable(this, parts, { autoBind: true });
    // Another phone of theirs may have changed it since the home screen opened.
    repository.getUser(wholeAccount).catch(error => console.warn(`The account stays as it was. ${String(error)}`));
  }

  open(section: Section): void {
    this.section = section;
  }
  /** A form that is left keeps nothing, unless a ride or the phone has closed it. */
  close(): void {
    this.section = undefined;
    this.identity.leave();
    this.insurance.closeForm();
  }
}
