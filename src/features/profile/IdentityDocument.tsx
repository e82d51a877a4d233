// The photo of the identity document until it is verified, or the invitation to send one.
import { ArrowRight, Camera, ScanText } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import type { User } from '../../records/account';
import { session } from '../../services/session';
import { IconTile } from '../../ui/cards/IconTile';
import { Picture } from '../../ui/cards/Picture';
import { Certified } from './Certified';
import { documents } from './documents';
import css from './IdentityDocument.module.css';

const isComplete = (user: User) =>
  [
    user.lastname,
    user.firstname,
    user.email,
    user.tel,
    user.birthday,
    user.profession,
    user.adresse,
    user.apropos,
    user.personneUrgence,
    user.contactUrgence,
    user.workPlaceName,
  ].every(Boolean);

const Invitation = observer(() => (
  <span className={css.invitation}>
    <span className={css.head}>
      <IconTile icon={ScanText} size={44} />
      <span>
        <b>{t("Pièce d'identité")}</b>
        {t('Ajoutez votre CNI pour vérification')}
      </span>
      <ArrowRight aria-hidden />
    </span>
    <span className={css.box}>
      <Camera aria-hidden />
      <b>{t('Téléchargez votre CNI')}</b>
      {t('Format JPG, PNG - Max 2MB')}
    </span>
    <Certified text={t("Sécurité data certifiée par l'APDP")} />
  </span>
));

export const IdentityDocument = observer(() => {
  const { user } = session;
  if (!user || user.cniVerified) return null;
  return (
    <button
      type="button"
      className={css.document}
      onClick={() => void nav.push('ImageDisplayer', { displayType: 'CNI', verified: false })}
    >
      <Picture
        className={css.photo}
        address={documents.CNI.address}
        alt={t("Pièce d'identité")}
        before="ring"
        placeholder={isComplete(user) ? <Invitation /> : null}
      />
    </button>
  );
});
