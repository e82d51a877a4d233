// The one button with which people ask again for what could not be fetched.
import { RefreshCw } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { t } from '../../lib/translation';
import { Button } from './Button';

interface Props {
  label?: string | undefined;
  onClick: () => void;
}

export const Retry = observer(({ label, onClick }: Props) => (
  <Button onClick={onClick}>
    <RefreshCw aria-hidden />
    {label ?? t('Réessayez')}
  </Button>
));
