// The insurance section of the profile: the certificate, what the platform knows, and the form.
import { CalendarCheck, CalendarX, Camera, House, ShieldHalf } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { nav } from '../../flow/navigator';
import { fullDay } from '../../lib/formats';
import { t } from '../../lib/translation';
import { pictures } from '../../services/pictures';
import { IconTile } from '../../ui/cards/IconTile';
import { Picture } from '../../ui/cards/Picture';
import { Button } from '../../ui/fields/Button';
import { ChoiceField } from '../../ui/fields/ChoiceField';
import { DateField } from '../../ui/fields/DateField';
import { Field } from '../../ui/fields/Field';
import { Form } from '../../ui/fields/Form';
import { Certified } from './Certified';
import { documents } from './documents';
import type { ProfilAssuranceStore } from './ProfilAssuranceStore';
import css from './ProfilAssuranceTab.module.css';

interface Props {
  store: ProfilAssuranceStore;
}

const { address } = documents.ASSURANCE;

const Certificate = observer(({ store }: Props) => {
  // Nobody else brings this one up to date.
  useEffect(() => void pictures.refresh(address), []);
  return (
    <button
      type="button"
      className={css.certificate}
      onClick={() => void nav.push('ImageDisplayer', { displayType: 'ASSURANCE', verified: false }, 'instant')}
    >
      <Picture
        className={css.photo}
        address={address}
        alt={t('Assurance')}
        before="ring"
        placeholder={
          store.isWhole ? (
            <span className={css.invitation}>
              <Camera aria-hidden />
              <b>{t("Ajouter l'image de l'assurance")}</b>
              <Certified text={t("Sécurité data certifiée par l'APDP")} typed={3} />
            </span>
          ) : null
        }
      />
    </button>
  );
});

const Known = ({ icon, label, value = '--' }: { icon: LucideIcon; label: string; value: string | undefined }) => (
  <li>
    <IconTile icon={icon} size={42} />
    <p>
      {label}
      <b>{value}</b>
    </p>
  </li>
);

const View = observer(({ store }: Props) => {
  const { permis, openForm } = store;
  const { assuredAt, assuranceEndAt } = permis ?? {};
  return (
    <>
      <Certificate store={store} />
      <ul className={css.known}>
        <Known icon={House} label="Assureur" value={permis?.assureur} />
        <Known icon={ShieldHalf} label="Type" value={permis?.typeAssurance} />
        <Known icon={CalendarCheck} label="Année d'obtention" value={assuredAt && fullDay(assuredAt)} />
        <Known icon={CalendarX} label="Année d'expiration" value={assuranceEndAt && fullDay(assuranceEndAt)} />
      </ul>
      <Button wide onClick={openForm}>
        {t('Modifier')}
      </Button>
    </>
  );
});

export const ProfilAssuranceTab = observer(({ store }: Props) => {
  const { form } = store;
  if (!form) return <View store={store} />;
  return (
    <Form className={css.form} submit={store.save}>
      <h3>{t("Modification des informations de l'assurance")}</h3>
      <Field entry={form.assureur} label={t('Assureur')} autoComplete="off" />
      <ChoiceField entry={form.typeAssurance} label={t('Type')} choices={form.kinds} />
      <DateField entry={form.assuredAt} label={t("Année d'obtention")} title="Année d'obtention" ahead={1} />
      <DateField entry={form.assuranceEndAt} label={t("Année d'expiration")} title="Année d'expiration" ahead={1} />
      <Button type="submit" wide>
        {t('Valider')}
      </Button>
    </Form>
  );
});
