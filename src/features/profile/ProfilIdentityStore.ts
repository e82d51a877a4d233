// Who the driver is, in the two steps of the form that asks for it, and what of it goes to the platform.
import { action, makeAutoObservable, makeObservable, observable } from 'mobx';
import type { IdentityForm } from '../../data/operations/account';
import { Entry } from '../../flow/entry';
import type { Typed } from '../../flow/keep-typed';
import { nav } from '../../flow/navigator';
import { PhoneEntry } from '../../flow/phone-entry';
import { CapitalizeFirstLetterFormatter } from '../../lib/capitalize';
import { EmailValidator } from '../../lib/email';
import { t } from '../../lib/translation';
import type { Person } from '../../records/account';

type Kept = Partial<
  Pick<
    Person,
    | 'lastname'
    | 'firstname'
    | 'email'
    | 'tel'
    | 'indicatifTel'
    | 'birthday'
    | 'profession'
    | 'apropos'
    | 'adresse'
    | 'latitude'
    | 'longitude'
    | 'workPlaceName'
    | 'latWorkPlace'
    | 'lngWorkPlace'
    | 'personneUrgence'
    | 'contactUrgence'
    | 'indicatifContactTel'
  >
>;
/** What the platform has verified can no longer be changed; without a word it counts as verified. */
interface Verified {
  emailVerified?: boolean | undefined;
  telephoneVerified?: boolean | undefined;
}

const capital = CapitalizeFirstLetterFormatter.formatEditUpdate;
const name = (start: string | undefined, check?: (text: string) => string | undefined) =>
  new Entry({ start: start ?? '', format: capital, ...(check && { check }) });
const needed = (fault: () => string) => (text: string) => (text ? undefined : fault());

/** A city, which only the search gives. */
export class City {
  readonly name: Entry;
  latitude: number;
  longitude: number;

  constructor(nom: string | undefined, latitude = 0, longitude = 0, fault: () => string) {
    this.name = new Entry({ start: nom ?? '', check: needed(fault) });
    this.latitude = latitude;
    this.longitude = longitude;
    makeAutoObservable(this, { name: false }, { autoBind: true });
  }

  /** One that was stored without its place has to be searched for again. */
  get isPlaced(): boolean {
    return this.latitude !== 0 && this.longitude !== 0;
  }
  get isUsable(): boolean {
    return this.name.text.trim() !== '' && this.isPlaced;
  }

  get text(): string {
    const { name, latitude, longitude } = this;
    return JSON.stringify([name.text, latitude, longitude]);
  }
  type(text: string): void {
    const [nom, latitude, longitude] = JSON.parse(text) as [string, number, number];
    this.set(nom, latitude, longitude);
  }

  async search(): Promise<void> {
    const place = await nav.push('AutoplexionPlace');
    if (place?.latitude !== undefined && place.longitude !== undefined) {
      this.set(place.nom ?? '', place.latitude, place.longitude);
    }
  }
  private set(nom: string, latitude: number, longitude: number): void {
    this.name.type(nom);
    this.latitude = latitude;
    this.longitude = longitude;
  }
}

export class ProfilIdentityStore {
  currentStep: 1 | 2;
  readonly lastname: Entry;
  readonly firstname: Entry;
  readonly email: Entry;
  readonly phone: PhoneEntry;
  readonly birthday: Entry;
  readonly profession: Entry;
  readonly workPlace: City;
  readonly home: City;
  readonly about: Entry;
  readonly emergencyName: Entry;
  readonly emergencyPhone: PhoneEntry;
  readonly isEmailLocked: boolean;
  readonly isPhoneLocked: boolean;

  constructor(kept: Kept, { emailVerified = true, telephoneVerified = true }: Verified, step: 1 | 2 = 1) {
    this.currentStep = step;
    this.lastname = name(kept.lastname);
    this.firstname = name(kept.firstname);
    this.email = new Entry({ start: kept.email ?? '' });
    this.phone = new PhoneEntry({ indicatif: kept.indicatifTel, number: kept.tel });
    this.birthday = new Entry({ start: kept.birthday ?? '' });
    this.profession = name(kept.profession);
    this.workPlace = new City(kept.workPlaceName, kept.latWorkPlace, kept.lngWorkPlace, () =>
      t('Veuillez indiquer la ville du lieu de travail.'),
    );
    this.home = new City(kept.adresse, kept.latitude, kept.longitude, () =>
      t('Veuillez indiquer votre ville de résidence.'),
    );
    this.about = new Entry({
      start: kept.apropos ?? '',
      format: text => capital(text.replace(/\d/g, '')),
      check: needed(() => t('Veuillez indiquer votre description')),
    });
    this.emergencyName = name(
      kept.personneUrgence,
      needed(() => t('Veuillez indiquer le nom de la personne à contacter')),
    );
    this.emergencyPhone = new PhoneEntry({
      indicatif: kept.indicatifContactTel,
      number: kept.contactUrgence,
      check: needed(() => t('Veuillez indiquer le numéro de la personne à contacter')),
    });
    // What the form itself refuses must stay open, or the driver could not go on.
    this.isEmailLocked = emailVerified && EmailValidator.validate(kept.email ?? '');
    this.isPhoneLocked = telephoneVerified && Boolean(kept.tel);
    makeObservable(this, { currentStep: observable, goTo: action });
  }

  goTo(step: 1 | 2): void {
    this.currentStep = step;
  }

  get fields(): Record<string, Typed> {
    const { lastname, firstname, birthday, profession, workPlace, home, about, emergencyName } = this;
    return {
      lastname,
      firstname,
      ...(!this.isEmailLocked && { email: this.email }),
      ...(!this.isPhoneLocked && { phone: this.phone }),
      birthday,
      profession,
      workPlace,
      home,
      about,
      emergencyName,
      emergency: this.emergencyPhone,
    };
  }

  get body(): IdentityForm {
    const { workPlace, home } = this;
    return {
      adresse: home.name.text,
      birthday: this.birthday.text,
      profession: this.profession.text,
      apropos: this.about.text,
      firstname: this.firstname.text.trim(),
      lastname: this.lastname.text.trim(),
      email: this.email.text.trim(),
      latitude: home.latitude,
      longitude: home.longitude,
      tel: this.phone.number.text,
      personneUrgence: this.emergencyName.text.trim(),
      contactUrgence: this.emergencyPhone.number.text,
      indicatifContactTel: this.emergencyPhone.indicatif,
      indicatifTel: this.phone.indicatif,
      workPlaceName: workPlace.name.text,
      lngWorkPlace: workPlace.longitude,
      latWorkPlace: workPlace.latitude,
    };
  }
}
