// What the driver tells the platform of themselves and of the vehicle with which they take rides.
import type { IdentityForm, VehicleForm } from '../../data/operations/account';
import { HttpFailure } from '../../data/http';
import { repository } from '../../data/repository';
import type { DisplayType } from '../../lib/kinds';
import { t } from '../../lib/translation';
import type { AutoMoto } from '../../records/account';
import { kind } from './kind';

export const identity = kind({
  name: 'account.identity',
  // Where the driver lives, and whom to call for them.
  isSecret: true,
  mayRepeat: true,
  call: ({ id, ...form }: IdentityForm & { id: number }) => repository.updateUser({ id }, form),
  thing: () => t('Mise à jour de vos informations'),
});

export const insurance = kind({
  name: 'account.insurance',
  mayRepeat: true,
  call: (form: Parameters<typeof repository.addAssuranceData>[0]) => repository.addAssuranceData(form),
  thing: () => t('Mise à jour de votre assurance'),
});

/** A single word means that there is one. */
const isThere = (auto: AutoMoto): boolean =>
  [
    auto.autoMotoName,
    auto.autoMotoImmatriculation,
    auto.autoMotoModel,
    auto.autoMotoCouleur,
    auto.autoMotoMotorisation,
    auto.autoMotoAnneeMiseEnCirculation,
    auto.aClimatisation,
    auto.nombreSieges,
  ].some(value => value !== undefined);
const isAs = (auto: AutoMoto, form: VehicleForm): boolean =>
  Object.entries(form).every(([name, value]) => String(auto[name as keyof VehicleForm]) === String(value));

/** A driver has one of these: the first time makes it, and the others change it. */
export const vehicle = kind({
  name: 'account.vehicle',
  mayRepeat: true,
  prepare: async () => isThere(await repository.getUserAuto()),
  call: (form: VehicleForm, wasThere: boolean) =>
    wasThere ? repository.updateAutoMoto(form) : repository.addAutoMotoVtc(form),
  async find(form, wasThere) {
    const auto = await repository.getUserAuto();
    return (wasThere ? isAs(auto, form) : isThere(auto)) && auto;
  },
  thing: () => t('Enregistrement de votre véhicule'),
});

export const vehicleChoice = kind({
  name: 'account.vehicleChoice',
  mayRepeat: true,
  call: (choice: { user: number; autoId: number }) => repository.chooseVehiculeVtc(choice),
  thing: () => t('Choix du véhicule'),
});

interface Photo {
  /** The kind of the document, or the id of the vehicle for rent. */
  of: DisplayType | number;
  photo: Blob;
  /** Tells it from another photo: as JSON they look the same. */
  id: string;
}
/** The part of the form that holds the file, and the call that takes it. */
const documents = {
  PROFIL: ['avatar', 'updateProfilImage'],
  CNI: ['cni', 'updateCNIImage'],
  VEHICULE: ['file', 'updateAutoImage'],
  PERMIS: ['file', 'updatePermisImage'],
  ASSURANCE: ['file', 'updateAssuranceImage'],
} as const satisfies Record<DisplayType, unknown>;

export const newPhoto = kind({
  name: 'account.newPhoto',
  isSecret: true,
  mayRepeat: true,
  to: ({ of }) => of,
  async call({ of, photo }: Photo) {
    const isForRent = typeof of === 'number';
    const [part, send] = isForRent ? (['file', 'addAutoPicture'] as const) : documents[of];
    const form = new FormData();
    // Without a type of its own it travels as any other file.
    form.append(part, new File([photo], 'photo.jpg'));
    if (isForRent) form.append('autoId', String(of));
    const { Done } = await repository[send](form);
    if (!Done) throw new HttpFailure('A photo was not kept', 200);
  },
  thing: () => t('Nouvelle photo'),
});
