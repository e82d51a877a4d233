// The built app for measurements: in a bare browser, or on a phone on which the demo driver has signed in.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { chromium } from '@playwright/test';
import { findChromium } from '../scripts/chromium.mjs';
import { connect } from '../simulator/remote';

export async function openBrowser() {
  const server = fork('scripts/start.mjs', ['--preview', '--port', '0', '--no-life'], { stdio: 'ignore' });
  const [address] = (await once(server, 'message')) as [string];
  const browser = await chromium.launch({ executablePath: findChromium() });
  const close = async () => {
    await browser.close();
    server.kill();
  };
  return { address, browser, close };
}

export async function openPhone() {
  const { address, browser, close } = await openBrowser();
  const context = await browser.newContext({
    viewport: { width: 412, height: 820 },
    hasTouch: true,
    isMobile: true,
    locale: 'fr-FR',
    permissions: ['geolocation', 'notifications', 'microphone'],
    geolocation: { latitude: 6.3725, longitude: 2.4163 },
  });
  const page = await context.newPage();
  await page.goto(`${address}development`);
  await page.getByRole('button', { name: 'Se connecter' }).tap();
  await page.getByRole('button', { name: 'Déconnexion' }).waitFor();
  await page.goto(address);
  await page.getByText('Bonjour').tap();
  return { browser, page, simulator: connect(address), close };
}
