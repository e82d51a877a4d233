// A new password as the driver types it, twice, and the rules that it has to keep.
import { makeAutoObservable } from 'mobx';
import { Entry } from '../../flow/entry';
import type { PasswordRule } from '../../lib/password';

export class NewPassword {
  readonly entry = new Entry();
  readonly confirmation = new Entry();
  readonly rules: readonly PasswordRule[];

  constructor(rules: readonly PasswordRule[]) {
    this.rules = rules;
    makeAutoObservable(this, { entry: false, confirmation: false, rules: false }, { autoBind: true });
  }

  get text(): string {
    return this.entry.text;
  }
  keeps(rule: PasswordRule): boolean {
    return rule.test(this.text, this.confirmation.text);
  }
  get isStrong(): boolean {
    return this.rules.every(this.keeps);
  }
  get isConfirmed(): boolean {
    return this.text === this.confirmation.text;
  }
}
