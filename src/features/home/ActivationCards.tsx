// The red cards at the top of the idle home screen: something keeps the driver from work, or more work is on offer.
import { ArrowRight, Headset, Layers2, School } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { userProvider } from '../../holders/UserProvider';
import { fullDay } from '../../lib/formats';
import { Stamp } from '../../lib/stamp';
import { t } from '../../lib/translation';
import { permissionsService } from '../../services/PermissionsService';
import { usePage } from '../../ui/pages/Frame';
import { activateSchoolTransport, allowOverlay } from './activation';
import css from './ActivationCards.module.css';

interface Props {
  icon: LucideIcon;
  title: string;
  text: string;
  onTap: () => void;
}
const ActionCard = ({ icon: Icon, title, text, onTap }: Props) => (
  <button type="button" className={css.card} onClick={onTap}>
    <span className={css.icon}>
      <Icon aria-hidden />
    </span>
    <span className={css.text}>
      <strong>{title}</strong>
      {text}
    </span>
    <ArrowRight className={css.arrow} aria-hidden />
  </button>
);

const supportText = (date: string | undefined): string => {
  const from = date === undefined ? undefined : Stamp.parse(date)?.toLocal();
  if (!from) return t('Contactez-nous pour toute assistance');
  return t('Votre compte sera activé le {day} à {time}', { day: fullDay(from), time: from.toTime() });
};

export const ActivationCards = observer(({ openSupport }: { openSupport: () => void }) => {
  const page = usePage();
  const { done, date, isOnline, kidwayStatus } = userProvider;
  return (
    <>
      {!permissionsService.isMiuiOverlayAllowed && (
        <ActionCard
          icon={Layers2}
          title={t('Anormalie trouvée')}
          text={t("Veuillez activer l'autorisation d'affichage des fenêtres contextuelles en arrière-plan")}
          onTap={() => allowOverlay(page)}
        />
      )}
      {!done && <ActionCard icon={Headset} title={t('Support client')} text={supportText(date)} onTap={openSupport} />}
      {done && isOnline !== undefined && kidwayStatus === 'NONE' && (
        <ActionCard
          icon={School}
          title={t('Service Trivano')}
          text={t('Activez le service de transport scolaire')}
          onTap={() => void activateSchoolTransport(page)}
        />
      )}
    </>
  );
});
