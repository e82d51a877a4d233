// What the home shell sees to when it opens: the phone's permissions, a referral code from new members, a complete
// account, enough money.
import { makeAutoObservable, observableRef, when } from 'mobx';
import { repository } from '../../data/repository';
import { nav } from '../../flow/navigator';
import type { Page } from '../../flow/page';
import { userProvider } from '../../holders/UserProvider';
import type { AccountValidation } from '../../records/account';
import { permissionsService } from '../../services/PermissionsService';
import { session } from '../../services/session';
import { CodePrompt } from './CodePrompt.state';

/** The first thing that the account lacks, in the order in which the driver is asked for it. */
function firstMissing({ preference, profil, vehicule, ...photos }: AccountValidation) {
  if (!preference) return 'preferences';
  if (!profil) return 'identity';
  if (!vehicule) return 'vehicle';
  const { photo_profil, photo_automoto, photo_cni } = photos;
  return [photo_profil, photo_automoto, photo_cni].every(state => state === 'valide') ? undefined : 'photos';
}

/** A small balance is a matter for a reminder now and then; one below zero or below the platform's minimum always is. */
export const isWalletLow = (balance: number, minimum: number, isReminderDue: boolean): boolean =>
  balance >= 0 && balance < 500 ? isReminderDue : balance < minimum;

export class Checks {
  codePrompt: CodePrompt | undefined;
  lowBalance: number | undefined;
  readonly #page: Page<'HomePage'>;
  readonly #isIdle: () => boolean;
  readonly #reread: () => unknown;

  /**
   * Nothing is asked of a driver who has a ride or anything else in hand, nor before that is known. `reread` brings up to date
   * what the shell shows of an account that was completed.
   */
  constructor(page: Page<'HomePage'>, isIdle = () => nav.isOnTop(page), reread: () => unknown = () => undefined) {
    this.#page = page;
    this.#isIdle = isIdle;
    this.#reread = reread;
    makeAutoObservable(this, { codePrompt: observableRef }, { autoBind: true });
  }

  /** First what the phone must allow, then what the account lacks: one question at a time. */
  async start(): Promise<void> {
    // The first screen has led through the gate before it shows the shell as a part of itself.
    if (!this.#page.host) {
      await permissionsService.checkPermissions();
      await this.inFront();
      await permissionsService.ensurePermissions(this.#page);
    }
    // The gate leads to a shell of its own, which asks then.
    if (this.#page.open) await this.checkAccount();
  }
  /** A ride offer may have opened above the shell: its seconds are running, and nothing may cover it, nor a ride. */
  private inFront(): Promise<void> {
    return when(() => !this.#page.open || this.#isIdle());
  }

  /** One thing after the other, as the shell was opened for it. */
  private async checkAccount(): Promise<void> {
    const validated = userProvider.checkAccountValidate();
    if (this.#page.needs.start !== 'CODEPARRAINAGE' && (await repository.getCodeParrainageUi())) {
      await this.requestCode();
      await repository.resetCodeParrainageUi();
      await userProvider.checkAccountValidate();
    }
    await validated;
    await this.requestCheckAccount();
  }

  /** Lets the driver enter a referral code; settles when they have, or go on without one. */
  private async requestCode(): Promise<void> {
    await this.inFront();
    // Whoever has just registered is asked once, all others until they have answered.
    if (this.#page.open && this.#page.needs.start === 'REGISTER') await repository.resetCodeParrainageUi();
    return new Promise(done => {
      this.codePrompt = new CodePrompt(this.#page, () => {
        this.codePrompt = undefined;
        done();
      });
    });
  }

  /** Opens the screen for what is missing, again and again until nothing is; the wallet comes last. */
  async requestCheckAccount(): Promise<void> {
    try {
      while (this.#page.open && userProvider.accountValidation) {
        const missing = firstMissing(userProvider.accountValidation);
        if (!missing) return await this.CheckWallet();
        await this.complete(missing);
      }
    } catch (error) {
      console.warn(`The account is checked again when the home screen opens next. ${String(error)}`);
    }
  }

  /** Settles once its screen has closed. A ride comes first: its end leads to a new shell. */
  private async complete(missing: 'preferences' | 'identity' | 'vehicle' | 'photos'): Promise<void> {
    const userDetails = missing === 'identity' && (await repository.getPersonDetails({ id: session.user?.id ?? 0 }));
    const auto = missing === 'vehicle' && (await repository.getUserAuto());
    await this.inFront();
    if (!this.#page.open) return;
    if (userDetails) await nav.push('ForceUpdateProfilIdentity', { userDetails }, 'instant');
    else if (auto) await nav.push('ForceUpdateAutoMoto', { auto }, 'instant');
    else await nav.push(missing === 'preferences' ? 'PreferencesUpdaterPage' : 'ImagesRequestPage', {}, 'instant');
    if (this.#page.open) void this.#reread();
  }

  /** A subscription makes up for an empty wallet. A failure is no matter: the next opening checks again. */
  private async CheckWallet(): Promise<void> {
    await this.inFront();
    if (this.#page.needs.reminded || !this.#page.open) return;
    try {
      if (await repository.isMoneyAwaited()) return;
      if ((await repository.haveAbonnementValide()).abonnement_actif) return;
      const { wallet, solde_minimum } = await repository.getUserWallet();
      if (!wallet) return;
      const balance = wallet.solde ?? 0;
      if (isWalletLow(balance, solde_minimum, await repository.checkCreditWalletReminDate())) this.lowBalance = balance;
    } catch (error) {
      console.warn(`The wallet was not checked. ${String(error)}`);
    }
  }

  closeReminder(): void {
    this.lowBalance = undefined;
  }
  /** "Plus tard": the driver starts afresh, and this once without the reminder. */
  async putOff(): Promise<void> {
    await repository.saveCreditWalletReminDate();
    if (this.#page.open) void nav.clearTo('HomePage', { start: 'INSIDE', reminded: true }, 'instant');
  }
  async credit(): Promise<void> {
    await repository.saveCreditWalletReminDate();
    if (!this.#page.open) return;
    this.closeReminder();
    void nav.push('Wallet', {}, 'slide');
  }
  /** The reminder stays open beneath it, unless the driver pays there: it would tell the old balance, and ask once more. */
  async openWallet(): Promise<void> {
    await nav.push('Wallet', {}, 'slide');
    if (this.#page.open && (await this.hasPaid())) this.closeReminder();
  }
  private async hasPaid(): Promise<boolean> {
    try {
      if (await repository.isMoneyAwaited()) return true;
      const { wallet } = await repository.getUserWallet();
      return (wallet?.solde ?? 0) !== this.lowBalance;
    } catch {
      return false;
    }
  }
}
