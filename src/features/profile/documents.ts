// The documents of which the platform keeps a photo: where it is, and what is verified anew.
import type { DisplayType } from '../../lib/kinds';
import type { Label } from '../../lib/translation';
import type { User } from '../../records/account';

interface Document {
  /** Where the photo is, for its owner alone. */
  address: string;
  /** What of the account no longer counts as verified. */
  verified?: keyof User & `${string}Verified`;
  /** The question where the new photo comes from. */
  prompt?: Label;
}

export const documents: Readonly<Record<DisplayType, Document>> = {
  PROFIL: { address: '/me/avatar', verified: 'pictureVerified' },
  CNI: {
    address: '/me/cni',
    verified: 'cniVerified',
    prompt: "Choisir l'image de la pièce d'identité depuis: ",
  },
  VEHICULE: {
    address: '/auto_moto/get_picture',
    verified: 'autoMotoVerified',
    prompt: "Choisir l'image de l'auto/moto depuis :",
  },
  PERMIS: {
    address: '/auto_moto/get_permis',
    verified: 'permisVerified',
    prompt: "Choisir l'image du permis de conduire depuis :",
  },
  ASSURANCE: {
    address: '/auto_moto/get_assurance',
    prompt: "Choisir l'image de l'assurance depuis :",
  },
};
