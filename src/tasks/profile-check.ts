// Whoever wants to write to others has told them who they are: what is missing of the driver's profile, and the way to it.
import { repository } from '../data/repository';
import { t } from '../lib/translation';
import type { User } from '../records/account';
import { session } from '../services/session';
import { act } from '../flow/act';
import { confirm } from '../flow/dialogs';
import { nav } from '../flow/navigator';
import type { Page } from '../flow/page';

interface Asked {
  message: string;
  yes?: string;
  no?: string;
  /** Whether the platform must have verified the identity document, too. */
  document?: boolean;
}

const isIdentityWhole = ({ latitude, longitude, ...user }: User) =>
  [user.firstname, user.lastname, user.email, user.tel, user.birthday, user.profession, user.adresse].every(Boolean) &&
  Boolean(latitude && longitude);

async function checkPreferences(page: Page): Promise<boolean | undefined> {
  if (await repository.fetchUserPrefs()) return true;
  // They may still be on their way to a phone on which the driver has only just signed in.
  const read = await act(page, 'preferences', () => repository.fetchPrefs(), { givesUp: true });
  return read && (await repository.fetchUserPrefs()) !== undefined;
}

/** What the driver has still to see to, in this order. */
async function findMissing(page: Page, needsDocument: boolean) {
  const hasPreferences = await checkPreferences(page);
  if (hasPreferences === undefined) return undefined;
  const { user } = session;
  const hasDocument = Boolean(user?.userCniCode);
  return [
    (!user || !isIdentityWhole(user)) && { label: t("• Détails sur l'identité"), status: 'rejected' },
    needsDocument &&
      !(hasDocument && user?.cniVerified) && {
        label: t("• Pièce d'identité"),
        status: hasDocument ? 'pending' : 'rejected',
      },
    !hasPreferences && { label: t('• Choix des préférences'), status: 'rejected' },
  ].filter(item => item !== false);
}

/** True when nothing is missing; otherwise the driver is told what, and led to their profile if they like. */
export async function checkProfile(page: Page, { document = true, ...question }: Asked): Promise<boolean> {
  const items = await findMissing(page, document);
  if (!items) return false;
  if (items.length === 0) return true;
  const title = t('Informations manquantes');
  if (await confirm(page, { title, items, ...question })) void nav.push('ProfilPage');
  return false;
}
