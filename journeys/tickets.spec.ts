// The driver's tickets at the support, from the home screen to the last word.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { button, field, role, screen, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { pass } from './time';
import { swipe } from './touch';

test.use(allowed);

async function openTicket(page: Page, about: string) {
  await signIn(page, '/');
  await button(page, 'Signaler un problème').tap();
  await button(page, 'Mes demandes au support').tap();
  await button(page, new RegExp(about)).tap();
}
const conversation = (page: Page) => screen(page, 'FeedbackDetails').locator('footer').locator('..');

test('the support and a driver write to each other until the matter is settled', async ({ page, simulator }) => {
  await openTicket(page, 'Le bonus de mardi');
  // The list and the ticket tell the same hour.
  for (const name of ['Feedbacks', 'FeedbackDetails']) await expect(screen(page, name)).toContainText('12:00');
  const said = conversation(page);
  await expect(said).toHaveCount(2);
  const message = field(page, 'Taper un message');
  await message.fill('  ');
  await expect(button(page, 'Envoyer')).toHaveCount(0);
  await message.fill('  à demain & merci  ');
  await button(page, 'Envoyer').tap();
  await expect(message).toBeEmpty();
  await expect(said.last()).toContainText('à demain & merci');
  const arrived = async () => (await simulator.opinions.tickets()).at(-1)!.answers.at(-1)!.text;
  await expect.poll(arrived).toBe('  à demain & merci  ');

  const title = await page.title();
  const html = '<p>C’est <b>corrigé</b>.</p><script>document.title = 1</script>';
  await simulator.opinions.answer({ text: html, picture: true });
  await expect(said.last().locator('b')).toHaveText('corrigé');
  expect(await page.title()).toBe(title);
  await role(said.last(), 'button', 'Agrandir la photo').tap();
  await swipe(role(screen(page, 'PhotoViewer'), 'img', 'Photo'), { y: 200 });
  await expect(screen(page, 'PhotoViewer')).toHaveCount(0);

  const asked = watchRequests(page, '/assistance/one-ticket');
  await simulator.opinions.answer({ text: 'Bonne route !', state: 'resolved' });
  await expect(said.last()).toContainText('Bonne route !');
  const askedMeanwhile = async () => {
    const { length } = asked;
    for (let second = 0; second < 5; second++) await pass(page, 1);
    return asked.length - length;
  };
  await expect.poll(askedMeanwhile).toBe(0);
});

test('an answer that has not arrived comes back before what was typed since; one that has does not', async ({
  page,
  simulator,
}) => {
  // Half past midnight.
  await simulator.passTime({ seconds: 12.5 * 3600 });
  await openTicket(page, 'Le bonus de mardi');
  const message = field(page, 'Taper un message');
  await simulator.network.nextAnswer({ path: '/assistance/owner-reply', none: true, held: true });
  await message.fill('Bonjour');
  await button(page, 'Envoyer').tap();
  await expect(text(screen(page, 'FeedbackDetails'), "Aujourd'hui")).toBeVisible();
  await message.fill('toujours rien');
  await simulator.network.letGo();
  await expect(text(page, "Erreur lors de l'envoi de la réponse.")).toBeVisible();
  await expect(message).toHaveValue('Bonjour toujours rien');

  await simulator.network.nextAnswer({ path: '/assistance/owner-reply', lost: true });
  await button(page, 'Envoyer').tap();
  await expect(conversation(page).last()).toHaveText(/^Bonjour toujours rien/);
  await expect(role(page, 'img', "En cours d'envoi")).toHaveCount(0);
  await expect(message).toBeEmpty();
  expect((await simulator.opinions.tickets()).at(-1)!.answers.filter(({ text }) => /rien/.test(text))).toHaveLength(1);
});

test('a closed ticket is opened again, and its page alone closes', async ({ page, simulator }) => {
  await openTicket(page, 'La carte reste blanche');
  const reopen = button(page, 'Ouvrir ticket');
  await simulator.network.nextAnswer({ path: '/assistance/reopen-ones', status: 500 });
  await reopen.tap();
  await expect(text(page, 'Erreur lors de la réouverture du ticket.')).toBeVisible();
  await reopen.tap();
  await expect(text(page, 'Le ticket a été réouvert avec succès.')).toBeVisible();
  await expect(reopen).toBeDisabled();
  await button(screen(page, 'FeedbackDetails'), 'Retour').tap();
  await pass(page, 5);

  const ticket = button(screen(page, 'Feedbacks'), /La carte reste blanche/);
  await expect(ticket).toContainText('Fermée');
  await button(page, 'Actualiser').tap();
  await expect(ticket).toContainText('Ouverte');
});

test('a long list of tickets fetches only the pictures that the driver comes near', async ({ page, simulator }) => {
  const tickets = Array.from({ length: 100 }, (_, id) => ({
    id,
    description: `Plainte ${id}`,
    dateHeure: '2026-03-01T08:00:00.000Z',
    link: `/files/${id}`,
  }));
  await simulator.network.answer({ path: '/assistance/all-ticket', body: tickets });
  await signIn(page, '/');
  const pictures = watchRequests(page, '/files/');
  const asked = () => pictures.map(request => request.url().split('/').at(-1));
  await button(page, 'Signaler un problème').tap();
  await button(page, 'Mes demandes au support').tap();
  await expect.poll(asked).toContain('99');
  await pass(page, 5);
  expect(asked()).not.toContain('0');
});
