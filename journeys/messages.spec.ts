// The inbox, what notifications offer, and conversations with somebody else.
import type { Page } from '@playwright/test';
import { allowed, signIn } from './driver';
import { button, role, screen, text } from './find';
import { expect, test } from './fixtures';
import { swipe } from './touch';

test.use(allowed);

async function openInbox(page: Page) {
  await page.goto('/');
  await button(page, /^Messages et notifications/).tap();
  await expect(role(page, 'heading', 'Boîte de réception')).toBeVisible();
}
const rows = (page: Page) => role(screen(page, 'Inbox'), 'listitem');

test('the inbox follows what comes, puts single things away, and then everything', async ({ page, simulator }) => {
  await signIn(page);
  await openInbox(page);
  await expect(rows(page)).toHaveCount(2);
  await simulator.messages.notify({ kind: 'information', text: 'Le pont est <b>fermé</b> ce soir.', quiet: true });
  await expect(rows(page).first()).toContainText('Le pont est fermé ce soir.');
  await expect(role(rows(page), 'img', 'Non lu')).toHaveCount(2);

  await swipe(rows(page).first(), { x: -160 });
  await button(rows(page).first(), 'Archiver').tap();
  await expect(rows(page)).toHaveCount(2);
  await expect(text(page, 'Le pont est fermé ce soir.')).toHaveCount(0);

  await role(page, 'tab', 'Messages').tap();
  await expect(rows(page)).toContainText('Bonjour, peut-on partir à 15 h pour Porto-Novo ?');
  const all = button(page, 'Tout supprimer');
  await all.tap();
  await button(page, 'Non').tap();
  await expect(rows(page)).toHaveCount(1);
  // On a slow line the driver waits, and nothing comes back after that.
  await all.tap();
  await button(page, 'Oui').tap();
  await expect(text(page, 'Aucune discussion.')).toBeVisible();
  await openInbox(page);
  await expect(text(page, 'Aucune notification.')).toBeVisible();
  await role(page, 'tab', 'Messages').tap();
  await expect(text(page, 'Aucune discussion.')).toBeVisible();
});
