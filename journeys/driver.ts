// A phone on which the demo driver has signed in before, with everything allowed that the app asks for.
import type { Page } from '@playwright/test';

export const allowed = {
  permissions: ['geolocation', 'notifications', 'microphone'],
  geolocation: { latitude: 6.3725, longitude: 2.4163 },
};

export async function signIn(page: Page): Promise<void> {
  await page.goto('/development');
  await page.getByRole('button', { name: 'Se connecter' }).tap();
  await page.getByRole('button', { name: 'Déconnexion' }).waitFor();
}
