// Tells of a newer version of the app where nothing is open that would be lost: only the update leads on.
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { update } from '../../phone/update';
import { Button } from '../fields/Button';
import { ModernDialog } from './ModernDialog';

export const UpdatePrompt = observer(() => (
  <ModernDialog
    title={t('Nouvelle version')}
    message={t("Une nouvelle version de Kavindo est disponible. La mise à jour ne prend qu'un instant.")}
    outside={false}
    onClose={() => undefined}
    actions={<Button onClick={() => void update.start()}>{t('Mettre à jour')}</Button>}
  />
));
