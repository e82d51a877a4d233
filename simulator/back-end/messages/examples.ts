// One notification of every kind that the platform sends, for whoever wants to see them all.
import type { Account } from '../accounts/world';
import { DAY, HOUR } from '../core';
import type { JsonObject } from '../core';
import { rentalControls } from '../rentals/controls';
import type { Whom } from '../whom';
import type { World } from '../world';

const PICTURE = 'https://images.example/avenue.jpg';

export function createExamples(world: World, whom: Whom) {
  const { messages, core, files, rides, offers, school, shuttles } = world;

  const told =
    (type: string, text: string, data: JsonObject = {}) =>
    ({ id }: Account) =>
      messages.notify(id, { kind: type, type, text, data });
  const system =
    (text: string, more: { media_type?: string; imageUrl?: string; videoUrl?: string } = {}) =>
    ({ id }: Account) =>
      messages.notify(id, { kind: 'information', text, more });
  const named = (type: string, text: string) => (driver: Account) =>
    told(type, text, { username: driver.identity.firstname })(driver);

  const rental =
    (outOfTown: boolean) =>
    ({ id: driver }: Account) =>
      rentalControls(world, whom).request({ driver, outOfTown });
  /** What the driver has rented from somebody else. */
  const rented = {
    passager: 'Koffi M.',
    conducteur: 'Gisèle',
    proprietaire: 'Gisèle A.',
    contactProprietaire: '0161000004',
    contactPassager: '0162000005',
    periode: 'Du 04/03 au 06/03',
    heureDebut: '08:00',
    heureFin: '18:00',
    dateDebut: '04/03/2026 08:00',
    dateFin: '06/03/2026 18:00',
    reservation: 10_023,
    cout: 50_000,
    marque: 'Hyundai',
    model: 'Tucson',
    immatriculation: 'AB 4127 RB',
  };
  const confirmed = (type: string, key: 'idClient' | 'idConducteur') => (driver: Account) => {
    const other = whom.other(driver);
    const client = key === 'idClient' ? other : driver;
    const data = { ...rented, passager: client.identity.firstname, [key]: other.id };
    return told(type, 'Le paiement de la location est confirmé.', data)(driver);
  };

  return {
    texte: system(
      'Le <b>pont</b> est fermé : <a href="https://exemple.bj/travaux">les travaux</a>, <a href="javascript:document.title=1">ici</a>.<script>document.title = 1</script>',
    ),
    image: system('La nouvelle avenue est ouverte.', { media_type: 'image', imageUrl: PICTURE }),
    video: system('Comment aider un passager à monter.', {
      media_type: 'video',
      videoUrl: `${files.address(files.drawn('moto', 1))}`,
    }),
    nouvelle_course: ({ id }: Account) => {
      const [from, to] = [whom.place('Étoile Rouge'), whom.place('Marché Dantokpa')];
      offers.request(whom.freePassenger().id, from, to, { drivers: [id] });
    },
    course_planifiee: (driver: Account) => {
      const planned = [...rides.all.values()].find(
        of => of.driver === driver.id && of.status === 'ACCEPTEE' && of.plannedFor && !of.setOff,
      );
      if (!planned) throw new Error('Ce conducteur n’a pas de course planifiée.');
      offers.remind(planned.id);
    },
    nouveau_voyage_trivano: ({ id }: Account) => {
      const trip = [...school.trips.values()].find(of => of.driver === id && of.state === 'ATTENTE');
      school.announce({ driver: id, departure: trip?.departure ?? core.now() + DAY });
    },
    nouvelle_course_manuelle: ({ id }: Account) => {
      const ends = { from: whom.place('Étoile Rouge'), to: whom.place('Marché Dantokpa') };
      const departure = core.now() + 3 * HOUR;
      shuttles.assign({ driver: id, passenger: whom.freePassenger().id, ...ends, departure });
    },

    carsharing_request_to_conducteur: rental(false),
    carsharing_request_to_conducteur_when_hors_ville: rental(true),
    carsharing_request_accepted: told('carsharing_request_accepted', 'Votre demande est acceptée.', rented),
    carsharing_confirmation_conducteur: confirmed('carsharing_confirmation_conducteur', 'idClient'),
    carsharing_confirmation_passager: confirmed('carsharing_confirmation_passager', 'idConducteur'),
    rappel_location: told('rappel_location', 'Votre véhicule n’est plus en location. Publiez-le de nouveau.'),

    image_profil_validated: named('image_profil_validated', 'Votre photo de profil est validée.'),
    cni_validated: named('cni_validated', 'Votre pièce d’identité est validée.'),
    permis_validated: named('permis_validated', 'Votre permis de conduire est validé.'),
    auto_validated: named('auto_validated', 'Votre véhicule est validé.'),
    email_validated: named('email_validated', 'Votre adresse email est confirmée.'),
    start_publishing: named('start_publishing', 'Vous pouvez publier vos trajets.'),
    image_profil_rejected: told('image_profil_rejected', 'Votre photo est <b>floue</b> : prenez-en une autre.'),
    cni_rejected: told('cni_rejected', 'Votre pièce d’identité est <b>illisible</b>.'),
    permis_rejected: told('permis_rejected', 'Votre permis est <b>expiré</b>.'),
    auto_rejected: told('auto_rejected', 'La plaque ne se lit pas. <a href="https://exemple.bj/photo">Conseils</a>'),
  } satisfies Record<string, (driver: Account) => unknown>;
}
export type ExampleKind = keyof ReturnType<typeof createExamples>;
