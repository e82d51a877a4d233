// The back-end calls around the account: profile, vehicle, documents, referral.
import { AccountValidation, AutoMoto, Permis, Preferences, RResponse } from '../../records/account';
import { flag, required, whole } from '../../records/codec';
import { Parrainage } from '../../records/money';
import { Assurance, UserDetailsObject } from '../../records/statistics';
import { done, form, get, json, many, members, object, often, one, post, put, repeatable, within } from '../operation';

export interface VehicleForm {
  autoMotoName: string;
  autoMotoImmatriculation: string;
  autoMotoModel: string;
  autoMotoCouleur: string;
  autoMotoNumeroCarteGrise: string;
  autoMotoMotorisation: string;
  autoMotoAnneeMiseEnCirculation: number;
  aClimatisation: boolean;
  nombreSieges: number;
}
export interface IdentityForm {
  adresse: string;
  birthday: string;
  profession: string;
  apropos: string;
  firstname: string;
  lastname: string;
  email: string;
  latitude: number;
  longitude: number;
  tel: string;
  personneUrgence: string;
  contactUrgence: string;
  indicatifContactTel: string;
  indicatifTel: string;
  workPlaceName: string;
  lngWorkPlace: number;
  latWorkPlace: number;
}

export const account = {
  // Account and profiles
  getUserData: get('/me', object),
  checkAccountValidate: get('/me/zuri', one(AccountValidation)),
  updateUser: repeatable(put('/users/{id}', json<IdentityForm>(), object)),
  getPersonDetails: get('/users/details?id={id}', one(UserDetailsObject)),
  getUserPreferences: get('/preferences', one(Preferences)),
  addUserPreferences: repeatable(
    put('/preferences', json<{ [name in keyof Preferences]: string }>(), one(Preferences)),
  ),
  verifyVipByUser: often(post('/vip/verify-by-user', json<{ idConducteur: number }>(), members({ Done: flag(false) }))),
  signalProfil: repeatable(post('/signal-profil', json<{ motif: string; contenu: string }>(), done)),
  editPassword: repeatable(post('/edit-password', json<{ idUser: number; password: string }>(), done)),
  deleteUserAccount: repeatable(post('/user/delete', done)),

  // Vehicle, licence and insurance
  getUserAuto: get('/auto_moto_vtc', one(AutoMoto)),
  getUserAllAuto: get('/auto_moto/list/vtc', many(AutoMoto)),
  addAutoMotoVtc: within(30_000, post('/auto_moto/vtc', json<VehicleForm>(), one(AutoMoto))),
  updateAutoMoto: repeatable(put('/auto_moto', json<VehicleForm>(), one(AutoMoto))),
  chooseVehiculeVtc: repeatable(post('/choose-vehicule/vtc', json<{ user: number; autoId: number }>(), done)),
  getPermisData: get('/permis', one(Permis)),
  listAssurance: get('/assurer', many(Assurance)),
  addAssuranceData: repeatable(
    post(
      '/auto_moto/add_assurance-info',
      json<{ assureur: string; typeAssurance: string; assuranceEndAt: string; assuredAt: string }>(),
      one(Permis),
    ),
  ),

  // Photos: each form holds one file, named "avatar", "cni" or else "file"
  updateProfilImage: post('/me/avatar', form, one(RResponse)),
  updateCNIImage: post('/me/cni', form, one(RResponse)),
  updateAutoImage: post('/auto_moto/add_picture', form, one(RResponse)),
  updatePermisImage: post('/auto_moto/add_permis', form, one(RResponse)),
  updateAssuranceImage: post('/auto_moto/add_assurance', form, one(RResponse)),

  // Referral
  getParrainCode: get('/parrain/code', one(Parrainage)),
  validateParrainCode: repeatable(post('/parrain/code?code={code}', done)),
  getParrainageGift: get('/valeur/parrain', members({ parrain: required(whole()), membre: required(whole()) })),
};
