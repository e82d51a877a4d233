// Carries out one ride as its driver would, with trouble on the way, and compares what they saw with the platform's books.
import { setTimeout as wait } from 'node:timers/promises';
import { pressBack } from '../../journeys/find';
import { pass } from '../../journeys/time';
import { look, tap } from './driver';
import type { Point, View } from './driver';
import { ANSWERS, DESTINATION, kinds } from './rides';
import type { Kind, KindName } from './rides';
import { losesOffers, restarts, troubles } from './troubles';
import type { Scene } from './troubles';

export interface Plan {
  kind: KindName;
  pauses: number;
  /** After which tap the passenger asks for a stop. */
  asksForPause?: number;
  /** After which tap the passenger changes their mind. */
  callsOff?: number;
  /** What happens while the offer comes in, and then at each tap. */
  troubles: (string | undefined)[];
}

/** Milliseconds without anything to tap that leads on: the driver tries the back key, and then gives up. */
const PUZZLED = 25_000;
const STUCK = 45_000;
/** More taps than any ride needs. */
const CIRCLES = 60;
const OVER = ['TERMINEE', 'ANNULEE'];
const LEAVE = "Voulez-vous vraiment fermer l'application ?";

export class Work {
  readonly faults: string[] = [];
  /** The troubles met, and all that the driver did. */
  readonly met: string[] = [];
  readonly trail: string[] = [];
  private readonly scene: Scene;
  private readonly plan: Plan;
  private readonly kind: Kind;
  /** How often the driver has asked for each call. */
  private readonly taps = new Map<string, number>();
  private count = 0;
  /** The last tap, and the call that it leads to. */
  private last = '';
  private path = '';
  private wasOffered = false;
  private hasSeenPrice = false;
  private pauses = 0;
  private isPaused = false;

  constructor(scene: Scene, plan: Plan) {
    this.scene = scene;
    this.plan = plan;
    this.kind = kinds[plan.kind];
  }

  /** Gives the ride as the books have it, if the driver has taken it. */
  async carryOut() {
    const { simulator } = this.scene;
    const known = new Set((await simulator.rides.all()).map(({ id }) => id));
    const find = async () => (await simulator.rides.all()).find(({ id }) => !known.has(id));
    const before = (await simulator.network.log()).at(-1)?.id;
    await Promise.all([this.kind.begin?.(simulator), this.happen('the offer')]);
    await this.drive(find);
    await simulator.network.forgetAnswers();
    const ride = await find();
    await this.compare(ride, before);
    return ride;
  }

  private async drive(find: () => ReturnType<Work['carryOut']>) {
    const { page, simulator } = this.scene;
    let active = Date.now();
    let isPuzzled = false;
    for (;;) {
      const view = await look(page);
      const ride = await find();
      if (view.isHome && ride && OVER.includes(ride.status)) return;
      if (view.isHome && !ride && this.kind.begin) {
        if ((await simulator.state()).ride?.status === 'EXPIREE') return;
        // Nobody waits for an offer that the driver has left.
        if (this.wasOffered && Date.now() - active > 3000) await pass(page, 25);
      }
      this.follow(view);

      if (this.count > CIRCLES) throw new Error(`The driver goes in circles, by "${this.last}"`);
      const next = this.choose(view);
      if (next) {
        // Behind it may stand the end of an earlier ride that the app has missed.
        this.hasSeenPrice ||= ride?.status === 'TERMINEE' && view.text.includes(`${ride.paid} FCFA`);
        if (next === 'Retour' && ride?.status === 'TERMINEE' && !this.hasSeenPrice) {
          const prices = view.text.match(/.* FCFA/g)?.join(', ') ?? 'no price';
          this.faults.push(`the passenger has paid ${ride.paid} FCFA, and the screen says ${prices}`);
        }
        await this.act(view, next);
        active = Date.now();
        isPuzzled = false;
      } else if (Date.now() - active > PUZZLED && !isPuzzled) {
        isPuzzled = true;
        await pressBack(page);
      } else if (Date.now() - active > STUCK) {
        this.faults.push(`no way on from a screen with ${[...view.buttons.keys()].join(', ') || 'no button'}`);
        await page.screenshot({ path: `test-results/no-way-on-${Date.now()}.png` });
        if (this.faults.length > 2) throw new Error('The driver gives up');
        await page.reload();
        active = Date.now();
      }
      await wait(200);
    }
  }

  /** What the driver has seen of the ride so far. */
  private follow({ buttons }: View) {
    this.wasOffered ||= buttons.has('Accepter');
    const isPaused = buttons.has('Terminer pause-stop') || buttons.has('Terminer Pause-stop');
    if (isPaused && !this.isPaused) this.pauses++;
    if (isPaused || buttons.has('Terminer') || buttons.has('Activer pause')) this.isPaused = isPaused;
  }

  private choose({ buttons, text }: View) {
    const wanted = text.includes(LEAVE) ? ['Non'] : ['Réessayer', DESTINATION, ...ANSWERS, ...this.kind.wants];
    if (this.pauses < this.plan.pauses) wanted.push('Activer pause');
    wanted.push('Terminer', "Retour à l'accueil");
    if (buttons.has('Voir le détail facture')) wanted.push('Retour');
    return wanted.find(name => buttons.has(name));
  }

  private async act(view: View, name: string) {
    const { page, simulator } = this.scene;
    const isAgain = name === this.last;
    this.note(name);
    if (name === 'Démarrer' || name === 'Terminer') await pass(page, 100);
    await this.happen(`"${name.slice(0, 17)}"`, () => tap(page, view, name));
    if (this.count === this.plan.asksForPause) await simulator.rides.askPause();
    if (this.count === this.plan.callsOff) await simulator.rides.cancel();
    // What has just failed is not tried again at once.
    if (isAgain) await wait(1000);
  }

  private note(name: string) {
    // A tap that is answered with a question has asked for nothing yet.
    const isAnswer = [DESTINATION, ...ANSWERS].includes(name);
    if (!isAnswer) this.path = this.kind.calls[name] ?? '';
    if (!isAnswer || !(this.last in this.kind.calls)) this.taps.set(this.path, (this.taps.get(this.path) ?? 0) + 1);
    this.last = name;
  }

  /** The next trouble, before the tap if it is about its call, else after it. */
  private async happen(when: string, tap?: () => Promise<Point>) {
    const { scene, path } = this;
    const name = this.plan.troubles[this.count++];
    const trouble = name && troubles[name];
    this.trail.push(when);
    const isCall = typeof trouble === 'object';
    if (isCall && path) await scene.simulator.network.nextAnswer({ path, ...trouble });
    const tapped = await tap?.();
    if (typeof trouble === 'function') await trouble(scene, tapped);
    if (trouble && (path || !isCall)) this.met.push(`${name} at ${when}`);
  }

  private async compare(ride: Awaited<ReturnType<Work['carryOut']>>, before: number | undefined) {
    const { kind, plan, faults } = this;
    const isLost = !ride && !this.met.some(trouble => losesOffers.test(trouble));
    if (isLost && !this.wasOffered) faults.push('the offer was never shown');
    if (ride ? ride.status !== kind.end : isLost && kind.end !== 'none' && !plan.callsOff)
      faults.push(`the ride was to be ${kind.end}, and is ${ride?.status ?? 'not taken'}`);
    if (ride && ride.pauses !== this.pauses)
      faults.push(`${ride.pauses} pauses in the books, and ${this.pauses} on the screen`);
    // An app that has just started may not know yet that the invoice has gone out.
    const starts = this.met.filter(trouble => restarts.some(name => trouble.startsWith(name))).length;
    if (ride && ride.invoices > 1 + starts) faults.push(`${ride.invoices} invoices sent`);
    const log = await this.scene.simulator.network.log({ after: before });
    for (const [path, taps] of this.taps) {
      const sent = log.filter(entry => entry.method !== 'GET' && entry.path === `/api${path}`);
      // The browser, too, may send one again when its line has closed.
      const times = new Set(sent.map(({ errand, id }) => errand ?? id)).size;
      if (path && times > taps) faults.push(`${path} was sent ${times} times for ${taps} taps`);
    }
  }
}
