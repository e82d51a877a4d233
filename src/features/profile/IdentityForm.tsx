// The two steps of the identity form, with the way from one to the other.
import { MapPin } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { t } from '../../lib/translation';
import { Button, ButtonRow } from '../../ui/fields/Button';
import { DateField } from '../../ui/fields/DateField';
import { Field } from '../../ui/fields/Field';
import { Form } from '../../ui/fields/Form';
import { PhoneField } from '../../ui/fields/PhoneField';
import { Spinner } from '../../ui/pages/Spinner';
import { Age } from './Age';
import css from './IdentityForm.module.css';
import type { City, ProfilIdentityStore } from './ProfilIdentityStore';

interface Props {
  form: ProfilIdentityStore;
  /** The step that asks for the profession. */
  professionIn: 1 | 2;
  /** Where the wheels of the birth date begin, if not at the date in the field. */
  birthday?: string | undefined;
  /** The last button turns meanwhile. */
  isSending?: boolean;
  next: () => void;
  submit: () => unknown;
}

const sample = '61000000';

const CityField = observer(({ city, label }: { city: City; label: string }) => (
  <Field entry={city.name} label={label} readOnly before={<MapPin aria-hidden />} onClick={() => void city.search()} />
));

const Who = observer(({ form, birthday }: Pick<Props, 'form' | 'birthday'>) => (
  <>
    <Field entry={form.lastname} label={t('Nom')} autoComplete="family-name" />
    <Field entry={form.firstname} label={t('Prénom')} autoComplete="given-name" />
    <Field entry={form.email} label={t('Email')} type="email" autoComplete="email" readOnly={form.isEmailLocked} />
    <PhoneField phone={form.phone} label={t('Téléphone')} placeholder={sample} readOnly={form.isPhoneLocked} />
    <DateField
      entry={form.birthday}
      label={t('Date de naissance')}
      title="Anniversaire"
      from={birthday}
      about={date => <Age date={date} />}
    />
  </>
));

const Life = observer(({ form }: Pick<Props, 'form'>) => (
  <>
    <CityField city={form.workPlace} label={t('Ville du lieu de travail')} />
    <CityField city={form.home} label={t('Ville de résidence')} />
    <Field entry={form.about} label={t('A propos de moi')} lines={3} />
    <Field entry={form.emergencyName} label={t("Prénom contact d'urgence")} autoComplete="off" />
    <PhoneField phone={form.emergencyPhone} label={t("N° d'urgence")} placeholder={sample} autoComplete="off" />
  </>
));

const Marks = ({ step }: { step: 1 | 2 }) => (
  <ol className={css.marks}>
    {[1, 2].map(number => (
      <li key={number} aria-current={number === step ? 'step' : undefined}>
        Étape {number}/2
      </li>
    ))}
  </ol>
);

export const IdentityForm = observer(({ form, professionIn, birthday, isSending, next, submit }: Props) => {
  const { currentStep } = form;
  const onward = currentStep === 1 ? t('Suivant') : t('Valider');
  const profession: ReactNode = professionIn === currentStep && (
    <Field entry={form.profession} label={t('Profession et nom de la structure')} autoComplete="organization-title" />
  );
  return (
    <Form submit={currentStep === 1 ? next : submit}>
      <Marks step={currentStep} />
      {currentStep === 1 ? (
        <>
          <Who form={form} birthday={birthday} />
          {profession}
        </>
      ) : (
        <>
          {profession}
          <Life form={form} />
        </>
      )}
      <ButtonRow>
        {currentStep === 2 && (
          <Button look="outline" onClick={() => form.goTo(1)}>
            {t('Précédent')}
          </Button>
        )}
        <Button type="submit">{isSending ? <Spinner size={20} /> : onward}</Button>
      </ButtonRow>
    </Form>
  );
});
