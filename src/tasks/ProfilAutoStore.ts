// What the driver tells of a vehicle, in the two steps of the form that asks for it.
import { makeAutoObservable } from 'mobx';
import type { VehicleForm } from '../data/operations/account';
import { Entry, testAll } from '../flow/entry';
import { byPlace } from '../flow/keep-typed';
import type { Typed } from '../flow/keep-typed';
import { CapitalizeFirstLetterFormatter } from '../lib/capitalize';
import { t, translation } from '../lib/translation';
import type { AutoMoto } from '../records/account';

const capital = CapitalizeFirstLetterFormatter.formatEditUpdate;
/** No number that the platform could not take. */
const digits = (text: string) => text.replace(/\D/g, '').slice(0, 9);

const entry = (start: string | undefined, format?: (text: string) => string) =>
  new Entry({
    start: start ?? '',
    ...(format && { format }),
    check: text => (text ? undefined : t('Veuillez indiquer une valeur')),
  });
/** What is stored may be no number, and has to become one: the platform would get none. */
const number = (start: string | number | undefined, format?: (text: string) => string) =>
  new Entry({
    start: String(start ?? ''),
    ...(format && { format }),
    check: text => (/^\s*\d{1,9}\s*$/.test(text) ? undefined : t('Veuillez indiquer une valeur')),
  });
const known = (text: string) => text || 'N/D';

export const fuels = () => [t('Diesel'), t('Electrique'), t('Hybride'), t('Essence')];

const coolingOf = (form: ProfilAutoStore): Typed => ({
  get text() {
    return String(form.aClimatisation);
  },
  type: text => form.cool(text === 'true'),
});

export class ProfilAutoStore {
  currentStep: 1 | 2 = 1;
  aClimatisation: boolean;
  readonly marque: Entry;
  readonly modele: Entry;
  /** One that is stored and none of the choices goes back unchanged. */
  readonly motorisation: Entry;
  readonly immatriculation: Entry;
  readonly couleur: Entry;
  readonly nombreSieges: Entry;
  readonly miseEnCirculation: Entry;
  readonly #numeroCarte: string;

  constructor(auto: Partial<AutoMoto> = {}) {
    this.aClimatisation = auto.aClimatisation ?? false;
    this.marque = new Entry({
      start: auto.autoMotoName ?? '',
      format: capital,
      check: text => (text ? undefined : t('Veuillez indiquer une valeur.')),
    });
    this.modele = entry(auto.autoMotoModel, capital);
    this.motorisation = new Entry({ start: translation.find(auto.autoMotoMotorisation ?? 'Essence') });
    this.immatriculation = entry(auto.autoMotoImmatriculation);
    this.couleur = entry(auto.autoMotoCouleur, capital);
    this.nombreSieges = number(auto.nombreSieges);
    this.miseEnCirculation = number(auto.autoMotoAnneeMiseEnCirculation, digits);
    this.#numeroCarte = auto.autoMotoNumeroCarteGrise ?? '';
    makeAutoObservable(
      this,
      {
        marque: false,
        modele: false,
        motorisation: false,
        immatriculation: false,
        couleur: false,
        nombreSieges: false,
        miseEnCirculation: false,
      },
      { autoBind: true },
    );
  }

  get fields(): Record<string, Typed> {
    const { marque, modele, immatriculation, couleur, nombreSieges, miseEnCirculation } = this;
    const motorisation = byPlace(this.motorisation, fuels);
    const aClimatisation = coolingOf(this);
    return {
      marque,
      modele,
      motorisation,
      immatriculation,
      couleur,
      nombreSieges,
      aClimatisation,
      miseEnCirculation,
    };
  }

  next(): void {
    if (testAll(this.marque, this.modele, this.immatriculation)) this.currentStep = 2;
  }
  back(): void {
    this.currentStep = 1;
  }
  cool(aClimatisation: boolean): void {
    this.aClimatisation = aClimatisation;
  }

  /** What goes to the platform; none while something is missing, which the fields then say. */
  complete(): VehicleForm | undefined {
    if (!testAll(this.couleur, this.nombreSieges, this.miseEnCirculation)) return undefined;
    return {
      autoMotoName: known(this.marque.text),
      autoMotoImmatriculation: known(this.immatriculation.text),
      autoMotoModel: known(this.modele.text),
      autoMotoCouleur: known(this.couleur.text),
      autoMotoNumeroCarteGrise: known(this.#numeroCarte),
      autoMotoMotorisation: known(this.motorisation.text),
      autoMotoAnneeMiseEnCirculation: Number(this.miseEnCirculation.text),
      aClimatisation: this.aClimatisation,
      nombreSieges: Number(this.nombreSieges.text),
    };
  }
}
