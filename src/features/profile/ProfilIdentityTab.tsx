// The identity section of the profile: the document's photo, what the platform knows, and the form.
import { Briefcase, Building2, Cake, Info, Mail, MapPin, Phone, Siren } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useLayoutEffect, useRef } from 'react';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { IdentityDocument } from './IdentityDocument';
import { IdentityForm } from './IdentityForm';
import css from './ProfilIdentityTab.module.css';
import type { _ProfilIdentityTabState } from './ProfilIdentityTab.state';

interface KnownProps {
  icon: LucideIcon;
  title: string;
  value: string | undefined;
  /** Only the first line of it. */
  isShort?: boolean;
}
const Known = ({ icon: Icon, title, value, isShort }: KnownProps) => (
  <li data-missing={value === undefined || undefined} data-short={isShort}>
    <Icon aria-hidden />
    <p>
      {title}
      <b>{value ?? 'N/D'}</b>
    </p>
  </li>
);

export const ProfilIdentityTab = observer(({ state }: { state: _ProfilIdentityTabState }) => {
  const end = useRef<HTMLElement>(null);
  // It opens at its lower end, where the button stands.
  useLayoutEffect(() => void end.current?.scrollIntoView({ block: 'end' }), []);
  const { user, form } = state;
  if (form) {
    return (
      <>
        <h3 className={css.title}>{t('Modification des informations')}</h3>
        <IdentityForm
          form={form}
          professionIn={1}
          birthday={user.birthday ?? ''}
          next={state.next}
          submit={state.submit}
        />
      </>
    );
  }
  const { personneUrgence, indicatifContactTel = '', contactUrgence = '' } = user;
  return (
    <section ref={end} className={css.view}>
      <IdentityDocument />
      <ul className={css.known}>
        <Known icon={Mail} title="Email" value={user.email || undefined} />
        <Known icon={Phone} title="Téléphone" value={user.tel ? (user.indicatifTel ?? '') + user.tel : undefined} />
        <Known icon={Cake} title="Date de naissance" value={user.birthday} />
        <Known icon={Briefcase} title="Profession" value={user.profession || undefined} />
        <Known icon={MapPin} title="Adresse" value={user.adresse || undefined} />
        <Known icon={Building2} title="Lieu de travail" value={user.workPlaceName || undefined} />
        <Known icon={Info} title="À propos" value={user.apropos || undefined} isShort />
        <Known
          icon={Siren}
          title="Contact d'urgence"
          value={personneUrgence ? `${personneUrgence} (${indicatifContactTel}${contactUrgence})` : undefined}
        />
      </ul>
      <Button wide onClick={state.openForm}>
        {t('Modifier')}
      </Button>
    </section>
  );
});
