// The form in which the driver describes a vehicle; whoever shows it gives the title, and sends what comes out.
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import type { VehicleForm as Filled } from '../../data/operations/account';
import { nav } from '../../flow/navigator';
import { fuels } from '../../tasks/ProfilAutoStore';
import type { ProfilAutoStore } from '../../tasks/ProfilAutoStore';
import { t } from '../../lib/translation';
import { ChoiceField, YesNoField } from './ChoiceField';
import { Field } from './Field';
import { TwoSteps } from './TwoSteps';

interface Props {
  title: string;
  form: ProfilAutoStore;
  isLocked?: boolean;
  submit: (filled: Filled) => unknown;
  /** Whether a way back leads out of the first step. */
  canLeave?: boolean;
  children?: ReactNode;
}

const Kind = observer(({ form }: { form: ProfilAutoStore }) => (
  <>
    <Field entry={form.marque} label={t('Marque')} />
    <Field entry={form.modele} label={t('Modèle')} />
    <ChoiceField entry={form.motorisation} label={t('Motorisation')} choices={fuels()} hint={t('Non définie')} />
    <Field entry={form.immatriculation} label={t("Plaque d'immatriculation")} autoCapitalize="characters" />
  </>
));

const Details = observer(({ form }: { form: ProfilAutoStore }) => (
  <>
    <Field entry={form.couleur} label={t('Couleur')} />
    <Field entry={form.nombreSieges} label={t('Nombre de sièges')} inputMode="numeric" />
    <YesNoField label={t('Climatisation')} value={form.aClimatisation} onChoose={form.cool} />
    <Field entry={form.miseEnCirculation} label={t('Année de mise en circulation')} inputMode="numeric" />
  </>
));

export const VehicleForm = observer(({ title, form, isLocked, submit, canLeave, children }: Props) => {
  const { currentStep } = form;
  const leave = canLeave ? nav.back : undefined;
  const go = () => {
    if (currentStep === 1) return form.next();
    const filled = form.complete();
    if (filled) submit(filled);
  };
  return (
    <TwoSteps
      title={title}
      currentStep={currentStep}
      isLocked={isLocked}
      go={go}
      back={currentStep === 2 ? form.back : leave}
      notice={children}
    >
      {currentStep === 1 ? <Kind form={form} /> : <Details form={form} />}
    </TwoSteps>
  );
});
