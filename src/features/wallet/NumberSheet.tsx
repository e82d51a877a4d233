// Asks which phone number a top-up is paid from.
import { observer } from 'mobx-react-lite';
import { userCreditProvider } from '../../holders/UserCreditProvider';
import { t } from '../../lib/translation';
import { Button } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import { PhoneField } from '../../ui/fields/PhoneField';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import css from './NumberSheet.module.css';

export const NumberSheet = observer(({ confirm, close }: Record<'confirm' | 'close', () => void>) => (
  <BottomSheet fixed onClose={close} label={t('Confirmer le numéro')}>
    <Form className={css.sheet} submit={confirm}>
      <h2>{t('Confirmer le numéro')}</h2>
      <p>{t('Entrez votre numéro de téléphone')}</p>
      <PhoneField phone={userCreditProvider.phone} placeholder={t('Numéro de téléphone')} enterKeyHint="done" />
      <Button look="plain" onClick={close}>
        {t('Annuler')}
      </Button>
      <Button type="submit">{t('Confirmer')}</Button>
    </Form>
  </BottomSheet>
));
