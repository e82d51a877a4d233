// The form that offers a vehicle for rent.
import { Info } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { ChoiceField } from '../../ui/fields/ChoiceField';
import { Field } from '../../ui/fields/Field';
import { TwoSteps } from '../../ui/fields/TwoSteps';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import type { ScreenProps } from '../../ui/pages/Pages';
import css from './SetCarInLocationOtherForm.module.css';
import { _SetCarInLocationOtherFormState, drivers, gearboxes } from './SetCarInLocationOtherForm.state';

interface Props {
  state: _SetCarInLocationOtherFormState;
}

const Conditions = observer(({ state }: Props) => (
  <>
    <Field entry={state.compagnieAssurance} label={t("Compagnie d'assurance")} />
    <ChoiceField entry={state.chauffeur} label={t('Avec ou sans chauffeur')} choices={drivers()} />
    <ChoiceField entry={state.boite} label={t('Boîte')} choices={gearboxes()} />
  </>
));

const Prices = observer(({ state }: Props) => (
  <>
    <Field entry={state.prix} label={`${t('Prix dans')} ${state.city}`} inputMode="numeric" />
    <Field entry={state.prixHorsVille} label={`${t('Prix hors')} ${state.city}`} inputMode="numeric" />
  </>
));

const Sent = observer(() => (
  <p className={css.sent} role="status">
    <Info aria-hidden />
    {t('Votre demande est transmise avec succès.')}
  </p>
));

export default observer(({ page }: ScreenProps<'SetCarInLocationOtherForm'>) => {
  const state = useOwnState(_SetCarInLocationOtherFormState, page);
  const { currentStep, isSent, go, back } = state;
  return (
    <ConnectionGuard>
      <TwoSteps
        title={t('Compléter les informations')}
        currentStep={currentStep}
        isLocked={isSent}
        go={go}
        back={back}
        isBackPlain
        notice={isSent && <Sent />}
      >
        {currentStep === 1 ? <Conditions state={state} /> : <Prices state={state} />}
      </TwoSteps>
    </ConnectionGuard>
  );
});
