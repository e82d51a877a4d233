// The photos of a driver's documents: taken, cut, sent and reviewed, and what comes between.
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';
import { acceptRide, allowed, chooseLanguage, signIn, signInAs } from './driver';
import { button, pressBack, role, screen, screens, text } from './find';
import { expect, test } from './fixtures';
import { read } from './time';
import { changePhoto, heldUpright } from './photo';
import { openScreen } from './screens';

test.use({ ...allowed, serviceWorkers: 'allow' });

const size = (page: Page, base64: string) =>
  page.evaluate(async base64 => {
    const image = Object.assign(new Image(), { src: `data:image/jpeg;base64,${base64}` });
    await image.decode();
    return [image.naturalWidth, image.naturalHeight] as const;
  }, base64);

test('a photo is cut, made light, sent and reviewed, and the last accepted one leads home', async ({
  page,
  simulator,
}) => {
  await signInAs(page, '0161000003');
  const card = (name: string) => role(page, 'region', name);
  await expect(card("Pièce d'identité")).toContainText('Rejetée');
  await button(page, 'Continuer').tap();
  await expect(role(page, 'dialog', 'Informations')).toContainText('Photo du véhicule');
  await button(page, "D'accord").tap();

  await button(card("Pièce d'identité"), /./).tap();
  const photo = await heldUpright(page, 3200, 2400);
  expect(photo.length).toBeGreaterThan(2 * 1024 * 1024);
  await changePhoto(page, photo, ['Modifier la photo', 'Camera', 'Valider']);
  await expect(text(page, 'Mise à jour effectuée.')).toBeVisible();
  const held = await simulator.accounts.photo({ photo: 'cni' });
  expect(Buffer.from(held, 'base64').length).toBeLessThan(photo.length);
  const [width, height] = await size(page, held);
  expect(width).toBe(1920);
  expect(height).toBeGreaterThan(2500);

  await pressBack(page);
  await expect(card("Pièce d'identité")).toContainText('Vérification en cours');
  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'rejetee' });
  await expect(card("Pièce d'identité")).toContainText('Rejetée');
  await simulator.accounts.reviewPhoto({ photo: 'cni', state: 'valide' });
  await expect(text(page, 'Toutes vos photos ont été vérifiées')).toBeVisible();
  await button(page, 'Continuer').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
});

test('a refused photo says why in the language of the app, and the old one stays', async ({ page, simulator }) => {
  await signIn(page);
  await chooseLanguage(page, 'en');
  await page.goto('/development');
  await button(page, 'ImageDisplayer').tap();
  const before = await simulator.accounts.photo({ photo: 'profil' });
  const photo = await heldUpright(page, 300, 200);
  await page.route('**/translate', route => route.abort());
  for (const [answer, said] of [
    [{ status: 400, body: { message: 'La photo est floue.' } }, 'La photo est floue.'],
    [{ status: 200, body: { Done: false } }, 'An error occurred.'],
  ] as const) {
    await simulator.network.nextAnswer({ path: '/me/avatar', method: 'POST', ...answer });
    await changePhoto(page, photo, ['Change the photo', 'Choose from the gallery', 'Confirm']);
    await expect(text(page, said)).toBeVisible();
  }
  expect(await simulator.accounts.photo({ photo: 'profil' })).toBe(before);
});

test('a long screenshot is sent whole, and on white where it is clear', async ({ page, simulator }) => {
  await signIn(page);
  await openScreen(page, 'ImageDisplayer');
  const screenshot = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 300, height: 2400 });
    return canvas.toDataURL().split(',')[1]!;
  });
  await changePhoto(page, Buffer.from(screenshot, 'base64'));
  await expect(text(page, 'Mise à jour effectuée.')).toBeVisible();
  const sent = await simulator.accounts.photo({ photo: 'profil' });
  const [width, height] = await size(page, sent);
  expect(width).toBeGreaterThan(290);
  expect(height).toBeGreaterThan(2300);
  const dot = await page.evaluate(async base64 => {
    const image = Object.assign(new Image(), { src: `data:image/jpeg;base64,${base64}` });
    await image.decode();
    const pen = document.createElement('canvas').getContext('2d')!;
    pen.drawImage(image, 0, 0);
    return [...pen.getImageData(9, 9, 1, 1).data];
  }, sent);
  expect(dot).toEqual([255, 255, 255, 255]);
});

test('nothing covers a ride that was accepted above the photo page', async ({ page, simulator }) => {
  await signInAs(page, '0161000003');
  await expect.poll(() => screens(page)).toEqual(['HomePage', 'ImagesRequestPage']);
  await simulator.accounts.set({ online: true });
  await simulator.rides.request({ from: 'Place de l’Étoile Rouge, Cotonou', to: 'Marché Dantokpa, Cotonou' });
  await acceptRide(page);
  await button(screen(page, 'DetailsCourses'), 'Retour').tap();
  await pressBack(page);
  const ride = page.locator('[data-body=DetailsCourses]');
  await expect(ride).toBeVisible();
  await page.waitForTimeout(1000);
  await expect.poll(() => screens(page)).toEqual(['HomePage']);
  await page.reload();
  await expect(ride).toBeVisible();
  await page.waitForTimeout(1000);
  await expect.poll(() => screens(page)).toHaveLength(1);

  await button(page, 'Je suis là').tap();
  for (const step of ['Démarrer', 'Confirmer', 'Terminer', 'Oui']) await button(page, step).tap();
  await read(page, 'Course terminée');
  await button(page, 'Retour').tap();
  await expect.poll(() => screens(page)).toEqual(['HomePage', 'ImagesRequestPage']);
});

test('the frame lies on the whole photo also on a phone that moves nothing', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(page);
  await openScreen(page, 'PhotoCropper');
  const widthOf = async (name: string) => (await page.locator(name).boundingBox())!.width;
  await expect.poll(() => widthOf('cropper-selection')).toBeGreaterThan(0);
  expect(await widthOf('cropper-selection')).toBeCloseTo(await widthOf('cropper-canvas'), -1);
});

test('a hint leaves the way on free where everything above it can be tapped, too', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await signInAs(page, '0161000003');
  // As a browser does until the driver has touched the page.
  await page.addInitScript(() => {
    HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('Not touched yet', 'NotAllowedError'));
  });
  await page.goto('/');
  const [hint, next] = [text(page, 'Touchez l’écran pour activer la sonnerie'), button(page, 'Continuer')];
  await next.waitFor();
  const room = async () => (await next.boundingBox())!.y - (await hint.boundingBox().then(box => box!.y + box!.height));
  await expect.poll(room).toBeGreaterThan(0);
});

test('a photo arrives, however long the driver has taken over it', async ({ page, context }) => {
  await signIn(page);
  await openScreen(page, 'ImageDisplayer');
  await button(page, 'Modifier la photo').tap();
  const cdp = await context.newCDPSession(page);
  await cdp.send('Page.enable');
  await cdp.send('DOM.enable');
  await cdp.send('Page.setInterceptFileChooserDialog', { enabled: true });
  const asked = new Promise<{ backendNodeId?: number }>(done => cdp.once('Page.fileChooserOpened', done));
  await button(page, 'Prendre une photo').tap();
  const { backendNodeId } = await asked;
  // Meanwhile the browser throws away whatever nobody holds.
  for (let times = 0; times < 3; times++) await cdp.send('HeapProfiler.collectGarbage');
  await cdp.send('DOM.setFileInputFiles', { backendNodeId, files: [resolve('public/guides/AcceptHow-1.webp')] });
  await expect(button(screen(page, 'PhotoCropper'), 'Valider')).toBeEnabled();
});
