// What the platform wants to know of its drivers: the way of a new one through identity, vehicle and photos.
import { allowed, chooseCity, signInAs, tellHabits } from './driver';
import { bodies, button, field, fillIn, pressBack, screens, text, watchRequests } from './find';
import { expect, test } from './fixtures';
import { kept } from './modules';
import { read } from './time';
import { turnTo } from './wheels';

test.use(allowed);

test('a new driver tells who they are and what they drive, each once', async ({ page }) => {
  const saved = watchRequests(page, '/users/');
  await signInAs(page, '0161000002');
  await tellHabits(page);

  await expect.poll(() => screens(page)).toEqual(['HomePage', 'ForceUpdateProfilIdentity']);
  await pressBack(page);
  await button(page, 'Suivant').tap();
  await expect(text(page, 'Veuillez indiquer votre date de naissance')).toBeVisible();
  await field(page, 'Date de naissance').tap();
  await turnTo(page, '05', 'mars', '1990');
  await expect(field(page, 'Date de naissance')).toHaveValue('05/03/1990');
  await button(page, 'Suivant').tap();
  await field(page, 'Profession et nom de la structure').fill('Conductrice');
  await chooseCity(page, 'Ville du lieu de travail', 'Ganhi');
  await chooseCity(page, 'Ville de résidence', 'Dantokpa');
  await field(page, 'A propos de moi').fill('Prudente depuis 2015');
  await expect(field(page, 'A propos de moi')).toHaveValue('Prudente depuis ');
  await fillIn(page, { "Prénom contact d'urgence": 'Sena', "N° d'urgence": '0163000009' });
  // The phone closes the app, and everything typed is there again.
  await expect.poll(async () => JSON.stringify(await kept(page, 'typed'))).toContain('0163000009');
  await page.goto('/');
  await expect(field(page, 'Date de naissance')).toHaveValue('05/03/1990');
  await button(page, 'Suivant').tap();
  await button(page, 'Valider').tap();

  await expect.poll(() => screens(page)).toEqual(['DividerRoute', 'ForceUpdateAutoMoto']);
  const puts = bodies(saved.filter(request => request.method() === 'PUT'));
  expect(puts).toHaveLength(1);
  expect(Object.keys(puts[0])).toHaveLength(17);
  expect(puts[0]).toMatchObject({ birthday: '05/03/1990', indicatifTel: '+229', latitude: expect.any(Number) });

  await fillIn(page, { Marque: 'BAJAJ', Modèle: 'boxer 150', "Plaque d'immatriculation": 'BR 1234 RB' });
  await button(page, 'Suivant').tap();
  await fillIn(page, { Couleur: 'noire', 'Nombre de sièges': '2', 'Année de mise en circulation': '2019' });
  const vehicles = watchRequests(page, '/auto_moto');
  // The platform hears the call, and its answer is lost.
  await page.route(
    '**/auto_moto/vtc',
    async route => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await button(page, 'Valider').tap();
  await read(page, 'Vos changements ont été enregistrés avec succès.');
  await expect.poll(() => screens(page)).toEqual(['DividerRoute', 'ImagesRequestPage']);
  expect(bodies(vehicles.filter(request => request.method() !== 'GET'))).toEqual([
    {
      autoMotoName: 'Bajaj',
      autoMotoModel: 'Boxer 150',
      autoMotoMotorisation: 'Essence',
      autoMotoImmatriculation: 'BR 1234 RB',
      autoMotoNumeroCarteGrise: 'N/D',
      autoMotoCouleur: 'Noire',
      autoMotoAnneeMiseEnCirculation: 2019,
      nombreSieges: 2,
      aClimatisation: false,
    },
  ]);
});
