// The two steps in which the driver describes a vehicle; whoever shows it gives the title, and sends what comes out.
import { observer } from 'mobx-react-lite';
import { useEffect, useRef, type ReactNode } from 'react';
import type { VehicleForm as Filled } from '../../data/operations/account';
import { t } from '../../lib/translation';
import { Button } from './Button';
import { ChoiceField, YesNoField } from './ChoiceField';
import { Field } from './Field';
import { fuels } from '../../flow/ProfilAutoStore';
import type { ProfilAutoStore } from '../../flow/ProfilAutoStore';
import css from './VehicleForm.module.css';

interface Props {
  title: string;
  form: ProfilAutoStore;
  /** Nothing can be changed any more. */
  isLocked?: boolean;
  submit: (filled: Filled) => unknown;
  /** Leads out of the first step; without it there is no way back from there. */
  leave?: () => void;
  /** What stands between the steps and the fields. */
  children?: ReactNode;
}

const Steps = observer(({ current }: { current: 1 | 2 }) => (
  <ol className={css.steps}>
    {[t('Informations de base'), t('Détails supplémentaires')].map((title, index) => (
      <li key={title} data-reached={index < current} aria-current={index + 1 === current ? 'step' : undefined}>
        <span>{index + 1}</span>
        {title}
      </li>
    ))}
  </ol>
));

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

export const VehicleForm = observer(({ title, form, isLocked = false, submit, leave, children }: Props) => {
  const { currentStep } = form;
  const main = useRef<HTMLElement>(null);
  // A new step begins at its top.
  useEffect(() => void main.current?.scrollTo(0, 0), [currentStep]);
  const back = currentStep === 2 ? form.back : leave;
  const go = () => {
    if (currentStep === 1) return form.next();
    const filled = form.complete();
    if (filled) submit(filled);
  };
  return (
    <main className={css.page} ref={main} inert={isLocked}>
      <h1>{title}</h1>
      <Steps current={currentStep} />
      {children}
      <form
        noValidate
        autoComplete="off"
        onSubmit={event => {
          event.preventDefault();
          go();
        }}
      >
        {currentStep === 1 ? <Kind form={form} /> : <Details form={form} />}
        <div className={css.buttons}>
          {back && (
            <Button look="outline" onClick={back}>
              {t('Retour')}
            </Button>
          )}
          <Button type="submit">{currentStep === 1 ? t('Suivant') : t('Valider')}</Button>
        </div>
      </form>
    </main>
  );
});
