// What a driver can do about radars and jams: report one, or see those around.
import { MapPinPlus, Radar } from 'lucide-react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { CloseButton } from '../../ui/fields/CloseButton';
import { Layer } from '../../ui/pages/Frame';
import { reportRadar } from './radar-report';
import css from './TrafficAlerts.module.css';

export function TrafficAlerts({ onClose }: { onClose: () => void }) {
  const report = () => {
    onClose();
    void nav.push('CountdownPage', { end: reportRadar, close: page => nav.close(page) });
  };
  const look = () => {
    onClose();
    void nav.push('RadarMapScreen');
  };
  return (
    <Layer back={onClose}>
      <div className={css.shade} onClick={event => event.target === event.currentTarget && onClose()}>
        <div className={css.card} role="dialog" aria-modal aria-label={t('Alertes du trafic')}>
          <CloseButton className={css.close} onClick={onClose} />
          <h2>{t('Alertes du trafic')}</h2>
          <button type="button" className={css.report} onClick={report}>
            <MapPinPlus aria-hidden />
            {t('Signaler radar ou trafic')}
          </button>
          <button type="button" className={css.look} onClick={look}>
            <Radar aria-hidden />
            {t('Voir les alertes')}
          </button>
        </div>
      </div>
    </Layer>
  );
}
