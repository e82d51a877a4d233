// What the phone must allow before a driver can work: offers come while the app is hidden, and passengers call.
import { action, makeAutoObservable, observableRef } from 'mobx';
import { read, write } from '../data/store/keys';
import { permissions } from '../phone/permissions';
import type { Allowed, Permission } from '../phone/permissions';

const required: Permission[] = ['positionService', 'position', 'notifications', 'microphone', 'overlay', 'battery'];

export class PermissionsService {
  /** Opens the permissions gate and settles when it has closed; the app hands it over at the start. */
  openGate: () => Promise<unknown> = () => Promise.resolve();
  /** The gate has told what becomes of the position, and the driver has not agreed yet. */
  awaitsConsent = false;
  /** From Android 15 on the phone may bar windows over other apps without a word: whoever has read of it goes on without. */
  private isOverlayExplained = false;
  private answers: Partial<Record<Permission, Allowed>> = {};
  #lastQuestion = 0;
  /** The number of the question that each answer belongs to. */
  readonly #answered = new Map<string, number>();

  constructor() {
    makeAutoObservable<this, 'answers'>(
      this,
      // The gate says that it awaits the driver's consent while it is drawn for the first time.
      { openGate: false, answers: observableRef, awaitConsent: action },
      { autoBind: true },
    );
  }

  get isNotificationGranted(): boolean {
    return this.stands('notifications');
  }
  /** The position may be read whenever the app needs it. */
  get isLocationAlwaysGranted(): boolean {
    return this.stands('position');
  }
  get isLocationServiceEnabled(): boolean {
    return this.stands('positionService');
  }
  get isMicrophoneGranted(): boolean {
    return this.stands('microphone');
  }
  get isBatteryOptimizationDisabled(): boolean {
    return this.stands('battery');
  }
  get isOverlayGranted(): boolean {
    return this.answers.overlay === 'granted';
  }
  get deviceHasNoOverlayControl(): boolean {
    return this.lacks('overlay');
  }
  /** Some makers put a switch of their own before windows over other apps; it keeps nobody outside. */
  get isMiuiOverlayAllowed(): boolean {
    return this.stands('vendorOverlay');
  }

  get hasAllPermissions(): boolean {
    return required.every(name => this.stands(name) || (name === 'overlay' && this.isOverlayExplained));
  }

  /** Granted, or nothing that this phone could grant; false until the first check. */
  stands(name: Permission): boolean {
    return this.answers[name] === 'granted' || this.lacks(name);
  }
  lacks(name: Permission): boolean {
    return this.answers[name] === 'unavailable';
  }

  async checkPermissions(): Promise<void> {
    const [isExplained] = await Promise.all([read('is_overlay_explained'), this.read([...required, 'vendorOverlay'])]);
    if (isExplained) this.goOnWithoutOverlay();
  }
  /** Hears of what the driver allows or takes back elsewhere, until the answer is called. */
  follow(): () => void {
    const stops = required.map(name => permissions.watch(name, () => void this.checkPermissions()));
    return () => stops.forEach(stop => stop());
  }
  awaitConsent(isAwaited: boolean): void {
    this.awaitsConsent = isAwaited;
  }
  goOnWithoutOverlay(): void {
    if (!this.isOverlayExplained) void write('is_overlay_explained', true);
    this.isOverlayExplained = true;
  }
  checkMiuiOverlayPermission(): Promise<void> {
    return this.read(['vendorOverlay']);
  }

  /** Asks the driver where the phone still lets us; call it from a tap. */
  async requestPermission(name: Permission): Promise<Allowed> {
    const answer = await permissions.ask(name);
    // The driver may have taken a minute: it is newer than what was read meanwhile.
    this.apply({ [name]: answer }, ++this.#lastQuestion);
    return answer;
  }

  /** Brings a page's driver back to the gate when something is missing; tells whether all is granted in the end. */
  async ensurePermissions(page: { readonly open: boolean }): Promise<boolean> {
    if (!this.hasAllPermissions && page.open) {
      await this.openGate();
      await this.checkPermissions();
    }
    return this.hasAllPermissions;
  }

  private async read(names: Permission[]): Promise<void> {
    const question = ++this.#lastQuestion;
    this.apply(Object.fromEntries(await Promise.all(names.map(async name => [name, await query(name)]))), question);
  }
  /** What the phone has said since is not undone by a slower answer to an older question. */
  private apply(answers: Partial<Record<Permission, Allowed>>, question: number): void {
    const news = Object.entries(answers).filter(([name]) => question > (this.#answered.get(name) ?? 0));
    for (const [name] of news) this.#answered.set(name, question);
    this.answers = { ...this.answers, ...Object.fromEntries(news) };
  }
}

/** A question that the phone cannot answer must not keep the driver outside for ever. */
const query = (name: Permission): Promise<Allowed> =>
  permissions.query(name).catch(error => {
    console.warn(`The phone does not tell about "${name}":`, error);
    return 'unavailable';
  });

export const permissionsService = new PermissionsService();
