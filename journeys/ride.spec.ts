// A ride from the driver's arrival at the passenger to its end, and everything that comes between them.
import type { Page } from '@playwright/test';
import { acceptRide, allowed, signIn } from './driver';
import { actions, beneath, button, greeting, pressBack, role, screen, screens, text } from './find';
import { expect, test } from './fixtures';
import type { Simulator } from './fixtures';
import { pass, read } from './time';

test.use({ ...allowed, serviceWorkers: 'allow' });

/** What the app has asked of the platform, readings left aside. */
const calls = async (simulator: Simulator) =>
  (await simulator.network.log())
    .filter(({ method, path }) => method !== 'GET' && path.startsWith('/api/'))
    .map(({ path }) => path.slice('/api'.length))
    .filter(path => !/^\/(auth|update-position|marquer-internet-access)/.test(path));

test.beforeEach(async ({ page }) => {
  await signIn(page);
});

/** The driver has accepted a ride. */
async function accept(page: Page, simulator: Simulator, ride: Parameters<Simulator['rides']['request']>[0] = {}) {
  await page.goto('/');
  await greeting(page).waitFor();
  const asked = await simulator.rides.request(ride);
  await acceptRide(page);
  await expect(button(page, 'Je suis là')).toBeVisible();
  return asked;
}
async function start(page: Page) {
  await button(page, 'Je suis là').tap();
  await button(page, 'Démarrer').tap();
  await button(page, 'Confirmer').tap();
  await expect(button(page, 'Terminer')).toBeVisible();
}
async function finish(page: Page) {
  await button(page, 'Terminer').tap();
  await button(page, 'Oui').tap();
}

test('a ride is carried out to its invoice, and survives a reload at every step', async ({ page, simulator }) => {
  await accept(page, simulator, { reduction: 100 });
  const shows = async (...names: string[]) => {
    await expect(actions(page)).toHaveText(names);
    await page.reload();
    await expect(actions(page)).toHaveText(names);
  };
  await shows('Je suis là', 'Réattribuer');
  await button(page, 'Je suis là').tap();
  await expect(text(page, /vient d'être notifié de votre arrivée$/)).toBeVisible();
  await pass(page, 180);
  await shows('Démarrer', 'Réattribuer');
  await expect(text(page, /Attente : ?00 : 0[34] : \d\d \+ 75 F/)).toBeVisible();

  await button(page, 'Démarrer').tap();
  await button(page, 'Annuler').tap();
  await expect(button(page, 'Confirmer')).toHaveCount(0);
  await button(page, 'Démarrer').tap();
  await button(page, 'Confirmer').tap();
  await expect(text(page, 'Votre course vient de commencer')).toBeVisible();
  await pass(page, 600);
  await shows('Activer pause', 'Terminer');
  await expect(text(page, /^00:10:\d\d$/)).toBeVisible();

  await button(page, 'Activer pause').tap();
  await expect(text(page, 'Demande de pause confirmée.')).toBeVisible();
  await pass(page, 120);
  await shows('Terminer pause-stop');
  await expect(text(page, /Pause : ?00 : 02 : \d\d \+ 50 F/)).toBeVisible();
  await button(page, 'Terminer pause-stop').tap();
  await expect(text(page, 'Pause terminée.')).toBeVisible();

  await finish(page);
  await read(page, 'Course terminée');
  const { paid } = (await simulator.state()).ride!;
  await expect.poll(() => screens(page)).toEqual(['DetailsCourses']);
  const fresh = page.locator('[data-screen]:not([data-leaving])');
  await expect(text(fresh, `${paid + 100} FCFA ${paid} FCFA`)).toBeVisible();
  await expect
    .poll(() => calls(simulator))
    .toEqual([
      '/action-course',
      '/debut-attente',
      '/demarrer-course',
      '/driver/marquer-pause',
      '/end-pause',
      '/terminer-course',
      '/send-bill',
    ]);
  await button(fresh, 'Voir le détail facture').tap();
  await expect.poll(() => screens(page)).toEqual(['DetailsCourses', 'FactureDetails']);
  await pressBack(page);
  await expect.poll(() => screens(page)).toEqual(['DetailsCourses']);
  await button(fresh, 'Retour').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('a pause that the passenger asks for meanwhile takes no tap meant for another button', async ({
  page,
  simulator,
}) => {
  await accept(page, simulator);
  await start(page);
  const place = (await button(page, 'Terminer').boundingBox())!;
  await simulator.rides.askPause();
  // The driver's thumb is on its way when the buttons change.
  await page.evaluate(
    ({ x, y }) =>
      new Promise<void>(done => {
        const changed = new MutationObserver(() => {
          const refuse = [...document.querySelectorAll('button')].find(one => one.textContent === 'Refuser pause-stop');
          if (!refuse) return;
          changed.disconnect();
          const under = document.elementFromPoint(x, y) as HTMLElement;
          document.body.dataset.under = under.closest('button')?.textContent ?? 'none';
          under.click();
          done();
        });
        changed.observe(document.body, { childList: true, subtree: true });
      }),
    { x: place.x + place.width - 20, y: place.y + place.height / 2 },
  );
  await expect(page.locator('body')).toHaveAttribute('data-under', 'none');
  await expect(actions(page)).toHaveText(['Confirmer pause-stop', 'Refuser pause-stop']);
  await button(page, 'Refuser pause-stop').tap();
  await expect(text(page, 'Demande de pause refusée.')).toBeVisible();

  // With the question already open, the driver's word counts.
  await button(page, 'Terminer').tap();
  await simulator.rides.askPause();
  await expect(beneath(page)).toContainText('Confirmer pause-stop');
  await button(page, 'Oui').tap();
  await read(page, 'Course terminée');
});

test('a minute without network changes nothing but what it must', async ({ page, simulator, context }) => {
  await accept(page, simulator);
  await start(page);
  await context.setOffline(true);
  await pass(page, 60);
  await expect(text(page, /^00:01:\d\d$/)).toBeVisible();
  await finish(page);
  await expect(role(page, 'alert')).toHaveText('Une erreur est survenue.');
  await expect(actions(page)).toHaveText(['Activer pause', 'Terminer']);
  await simulator.rides.askPause();
  await context.setOffline(false);
  await expect(actions(page)).toHaveText(['Confirmer pause-stop', 'Refuser pause-stop']);
  await button(page, 'Confirmer pause-stop').tap();
  await expect(actions(page)).toHaveText(['Terminer pause-stop']);
});

test('a dropped line hides no ride, and a start without one still knows it', async ({ page, simulator, context }) => {
  await accept(page, simulator);
  await page.reload();
  const call = button(page, 'Appel direct');
  await expect(call).toBeVisible();
  await context.setOffline(true);
  const gap = text(page, 'Connexion internet non disponible...');
  // The silence is counted from the first question without an answer.
  await expect.poll(() => pass(page, 1).then(() => gap.isVisible())).toBe(true);
  await expect(call).toBeVisible();
  await context.setOffline(false);
  await expect(gap).toHaveCount(0);

  await page.route('**/api/**', route => route.abort());
  await page.reload();
  await expect(call).toBeVisible();
  await page.unroute('**/api/**');
  await button(page, 'Je suis là').tap();
  await expect(button(page, 'Démarrer')).toBeVisible();
});

test('a ride that ends while the app closes still shows its price and sends its invoice', async ({
  page,
  simulator,
}) => {
  await accept(page, simulator);
  await start(page);
  await simulator.network.nextAnswer({ path: '/terminer-course', lost: true });
  const sent = page.waitForRequest('**/terminer-course');
  await finish(page);
  await sent;
  await page.reload();
  const end = screen(page, 'DetailsCourses');
  await expect(text(end, `${(await simulator.state()).ride!.paid} FCFA`)).toBeVisible();
  await expect.poll(() => calls(simulator)).toContain('/send-bill');
  await button(end, 'Retour').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('a ride by the hour goes on past midnight', async ({ page, simulator }) => {
  // To ten minutes before.
  await pass(page, (11 * 60 + 50) * 60);
  await accept(page, simulator, { hourly: true, cash: false });
  await button(page, 'Je suis là').tap();
  await button(page, 'Démarrer').tap();
  await button(page, 'Confirmer').tap();
  await expect(actions(page)).toHaveText(['Terminer']);
  await expect(text(page, 'Coût client')).toHaveCount(0);
  await pass(page, 90 * 60);
  await expect(text(page, /^01:30:\d\d$/)).toBeVisible();
  await finish(page);
  await expect(text(page, 'Coût client')).toBeVisible();
  await expect(text(page, `${(await simulator.state()).ride!.paid} FCFA`)).toBeVisible();
  await expect(text(page, /^01:30:\d\d$/)).toBeVisible();
  await expect
    .poll(() => calls(simulator))
    .toEqual(expect.arrayContaining(['/taxi-horraire/demarrer-course', '/taxi-horraire/terminer-course']));
});

test('a driver cancels with a reason', async ({ page, simulator }) => {
  await accept(page, simulator);
  await button(page, 'Réattribuer').tap();
  await button(page, 'Valider').tap();
  await expect(text(page, 'Veuillez renseigner le motif.')).toBeVisible();
  await role(page, 'textbox').fill('Crevaison');
  await button(page, 'Valider').tap();
  await read(page, "Votre course vient d'être annulée");
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  expect((await simulator.state()).ride).toMatchObject({ status: 'ANNULEE', cancelledBy: 'driver' });
});

test('a ride that the passenger cancels says so and leads home', async ({ page, simulator }) => {
  await accept(page, simulator);
  await button(page, 'Je suis là').tap();
  await button(page, 'Démarrer').tap();
  await simulator.rides.cancel();
  await expect(text(page, "Cette course vient d'être annulée")).toBeVisible();
  await button(page, 'Confirmer').tap();
  await pass(page, 6);
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  await expect.poll(() => calls(simulator)).toEqual(['/action-course', '/debut-attente']);
});

test('a ride accepted above another screen is not lost on the way home', async ({ page, simulator }) => {
  await page.goto('/');
  await button(page, 'Historiques').tap();
  await simulator.rides.request();
  await acceptRide(page);
  await expect(button(page, 'Je suis là')).toBeVisible();
  await pressBack(page);
  await expect(screen(page, 'DetailsCourses')).toHaveCount(0);
  await pressBack(page);
  // The other one may still be on its way out.
  await expect(button(screen(page, 'DividerRoute'), 'Je suis là')).toBeVisible();
});

test('a refused action tells the platform’s reason and can be repeated', async ({ page, simulator }) => {
  await accept(page, simulator);
  const message = 'Vous êtes encore trop loin du passager.';
  await simulator.network.nextAnswer({ path: '/debut-attente', status: 409, body: { message } });
  await button(page, 'Je suis là').tap();
  await expect(text(page, message)).toBeVisible();
  await button(page, 'Je suis là').tap();
  await expect(button(page, 'Démarrer')).toBeVisible();
});

test('a hint at the lower edge leaves the next step of a ride free, which comes after it', async ({
  page,
  simulator,
}) => {
  await accept(page, simulator);
  // As a browser does until the driver has touched the page.
  await page.addInitScript(() => {
    HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('Not touched yet', 'NotAllowedError'));
  });
  await page.goto('/');
  const hint = text(page, 'Touchez l’écran pour activer la sonnerie');
  await hint.waitFor();
  const step = button(page, 'Je suis là');
  await step.waitFor();
  const room = async () => (await step.boundingBox())!.y - (await hint.boundingBox().then(box => box!.y + box!.height));
  await expect.poll(room).toBeGreaterThan(0);
});
