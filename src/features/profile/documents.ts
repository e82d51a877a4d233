// The documents of which the platform keeps a photo: where it is, how a new one gets there, and what is verified anew.
import { repository } from '../../data/repository';
import type { DisplayType } from '../../lib/kinds';
import type { Label } from '../../lib/translation';
import type { RResponse, User } from '../../records/account';

interface Document {
  /** Where the photo is, for its owner alone. */
  address: string;
  /** The form's part that holds the file. */
  part: string;
  send: (form: FormData) => Promise<RResponse>;
  /** What of the account no longer counts as verified. */
  verified?: keyof User & `${string}Verified`;
  /** The question where the new photo comes from. */
  prompt?: Label;
}

export const documents: Readonly<Record<DisplayType, Document>> = {
  PROFIL: { address: '/me/avatar', part: 'avatar', send: repository.updateProfilImage, verified: 'pictureVerified' },
  CNI: {
    address: '/me/cni',
    part: 'cni',
    send: repository.updateCNIImage,
    verified: 'cniVerified',
    prompt: "Choisir l'image de la pièce d'identité depuis: ",
  },
  VEHICULE: {
    address: '/auto_moto/get_picture',
    part: 'file',
    send: repository.updateAutoImage,
    verified: 'autoMotoVerified',
    prompt: "Choisir l'image de l'auto/moto depuis :",
  },
  PERMIS: {
    address: '/auto_moto/get_permis',
    part: 'file',
    send: repository.updatePermisImage,
    verified: 'permisVerified',
    prompt: "Choisir l'image du permis de conduire depuis :",
  },
  ASSURANCE: {
    address: '/auto_moto/get_assurance',
    part: 'file',
    send: repository.updateAssuranceImage,
    prompt: "Choisir l'image de l'assurance depuis :",
  },
};
