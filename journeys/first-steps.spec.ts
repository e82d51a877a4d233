// The control page leads a newcomer through every subject, from the home page to something done.
import type { Locator, Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { button, field, role, text } from './find';
import { expect, test } from './fixtures';

test.use({
  // Their messages stand in the way of the next step for as long as in life.
  pace: 1,
  ...allowed,
  viewport: { width: 1400, height: 900 },
  isMobile: false,
});

interface Desk {
  app: Locator;
  /** On the phone, one button after the other. */
  tap(...names: (string | RegExp)[]): Promise<void>;
  /** Beside it, for whoever the driver deals with. */
  play(name: string): Promise<void>;
}
const INBOX = /^Messages et notifications/;

const subjects: Record<string, (desk: Desk) => Promise<void>> = {
  async 'Un message'({ app, tap, play }) {
    await play('Écrire');
    await tap(INBOX);
    await role(app, 'tab', 'Messages').click();
    await button(app, /où êtes-vous/).click();
    await tap("C'est compris");
    await field(app, 'Message').fill('Au carrefour');
    await tap('Envoyer', 'Envoyer ma position', 'Oui');
  },
  async 'Un appel gratuit'({ tap, play }) {
    await play('Appeler');
    await tap('Décrocher', 'Raccrocher');
  },
  async 'Un covoiturage'({ app, tap, play }) {
    await tap(/^Trajets à venir/);
    await button(role(app, 'article').filter({ hasText: 'Porto-Novo' }), 'Ouvrir').click();
    await tap('Valider');
    await play('Payer');
  },
  async 'Une location'({ app, tap, play }) {
    await tap('Location', 'Mettre en location');
    await field(app, "Compagnie d'assurance").fill('Assurances du Golfe');
    await tap('Suivant');
    await field(app, /^Prix dans/).fill('3000');
    await field(app, /^Prix hors/).fill('4000');
    await tap('Valider');
    await play('Demander la moto');
    await role(app, 'tab', 'Demandes').click();
    await tap('Accepter');
    await play('Payer');
  },
  async 'Le chemin de l’école'({ tap }) {
    await tap('Trivano À faire', /Elvis/, 'Je suis en route', 'Je suis là', 'Récupérer', 'Destination');
  },
  async 'Une navette'({ tap, play }) {
    await play('Donner une navette');
    await tap('Aéroport À faire', 'Démarrer la navette', 'Terminer la navette', 'Oui');
  },
  async 'Un avis'({ app, tap, play }) {
    await play('Arriver');
    await tap(INBOX);
    await button(app, /Donnez votre avis/)
      .first()
      .click();
    await tap('Donner un avis');
    await field(app, 'Votre avis').fill('Souriante');
    await tap('5 sur 5', 'Partager');
  },
  async 'Le portefeuille'({ tap, play }) {
    await tap('Portefeuille', 'Recharger', 'MTN MoMo', '2000', 'Recharger', 'Confirmer', 'Retour');
    await tap('Retirer', '500 FCFA', 'Retirer');
    await play('Payer');
  },
  async 'Un lot à gagner'({ tap, play }) {
    await tap(/^Scores/, 'Lots à gagner', /300 points/, 'Valider');
    await play('Remettre le lot');
  },
  async 'Le support'({ app, tap, play }) {
    await tap('Signaler un problème', 'Mes demandes au support', /Le bonus/);
    await field(app, 'Taper un message').fill('Merci');
    await tap('Envoyer');
    await play('Répondre');
  },
};

/** The phone in its frame, with somebody signed in. */
async function start(page: Page): Promise<Locator> {
  await signIn(page, '/simulator');
  const app = page.frameLocator('iframe').locator('body');
  await button(app, 'Accepter').click();
  for (const name of ['Notifications', 'Ma localisation en arrière-plan', 'Microphone']) {
    await role(app, 'switch', name).click();
  }
  // Whoever chooses a subject on another page than the home page has the app started anew.
  await button(app, INBOX).waitFor();
  await expect(app.locator('[data-screen]:not([data-leaving])')).toHaveCount(1);
  return app;
}

for (const [name, walk] of Object.entries(subjects)) {
  test(`a newcomer is led through: ${name}`, async ({ page }) => {
    const app = await start(page);
    const steps = role(page, 'tabpanel', 'Premiers pas');
    const tap = async (...names: (string | RegExp)[]) => {
      for (const name of names) await button(app, name).last().click();
    };
    await button(steps, name).click();
    await walk({ app, tap, play: name => button(steps, name).click() });
    // Every step has ticked itself.
    await expect(button(steps, 'Ensuite : Une première course')).toBeVisible();
  });
}

test('a newcomer whose browser finds no names below "localhost" has an inbox all the same', async ({ page }) => {
  await page.route(/line[-\w]*\.localhost/, route => route.abort('namenotresolved'));
  const app = await start(page);
  await button(app, INBOX).click();
  await expect(text(app, /Pluie annoncée/)).toBeVisible();
});

test('what a newcomer opens right after their choice stays open, however late the simulator answers', async ({
  page,
}) => {
  const app = await start(page);
  const inbox = app.locator('[data-screen=Inbox]');
  await button(app, 'Portefeuille').click();
  await app.locator('[data-screen=Wallet]').waitFor();
  await page.route('**/simulator/calls/life', async route => {
    await inbox.waitFor();
    await route.continue();
  });
  const answer = (call: string) => page.waitForResponse(`**/simulator/calls/${call}`);
  const answered = answer('life');
  await button(role(page, 'tabpanel', 'Premiers pas'), 'Un message').click();
  await button(app, 'Retour').click();
  await button(app, INBOX).click();
  await answered;
  // The choice asks for the state once more, and the control page every second: by the third one the app would have begun anew.
  for (let times = 0; times < 3; times++) await answer('state');
  await expect(inbox).toBeVisible();
});

test.describe('while a passenger calls', () => {
  // For longer than the journey waits.
  test.use({ pace: 0.1 });

  test('a path begins at the home page, and lets others call if it needs them', async ({ page, simulator }) => {
    const app = await start(page);
    const steps = role(page, 'tabpanel', 'Premiers pas');
    const isAlive = async () => (await simulator.state()).life;
    await button(app, 'Portefeuille').click();
    await expect(app.locator('[data-screen=Wallet]')).toBeVisible();
    await simulator.rides.request();
    await expect(button(app, 'Accepter')).toBeVisible();
    await button(steps, 'Un message').click();
    await expect(button(app, INBOX)).toBeVisible();
    expect(await isAlive()).toBe(false);
    await button(steps, 'Une première course').click();
    await expect.poll(isAlive).toBe(true);
    // Opened anew, the page keeps to the `--no-life` with which the simulator was started.
    await page.reload();
    await expect.poll(isAlive).toBe(false);
  });
});
