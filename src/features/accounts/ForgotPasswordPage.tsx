// Password recovery begins here: the number of the account, and how the code is to come.
import { ArrowRight, MessageSquareText } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { siWhatsapp } from 'simple-icons';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import { BottomSheet } from '../../ui/pages/BottomSheet';
import { Brand } from '../../ui/pages/Brand';
import { Button } from '../../ui/fields/Button';
import { Form } from '../../ui/fields/Form';
import { SheetHead } from '../../ui/pages/SheetHead';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Logo } from '../../ui/pages/Logo';
import { useOwnState } from '../../ui/pages/Frame';
import { PhoneField } from '../../ui/fields/PhoneField';
import css from './ForgotPasswordPage.module.css';
import { _ForgotPasswordPageState } from './ForgotPasswordPage.state';
import { RecoveryFrame } from './RecoveryFrame';

interface MethodProps {
  name: string;
  line: string;
  icon: ReactNode;
  onPick: () => void;
}
const Method = ({ name, line, icon, onPick }: MethodProps) => (
  <button type="button" className={css.method} data-method={name} onClick={onPick}>
    {icon}
    <span>
      <strong>{name}</strong>
      {line}
    </span>
    <ArrowRight aria-hidden />
  </button>
);

const MethodSelectionSheet = ({ state }: { state: _ForgotPasswordPageState }) => (
  <BottomSheet onClose={state.closeSheet} label={t('Choisissez une méthode')}>
    <SheetHead title={t('Choisissez une méthode')} onClose={state.closeSheet} />
    <p className={css.question}>{t('Comment souhaitez-vous recevoir votre code de vérification ?')}</p>
    <Method
      name="WhatsApp"
      line={t('Recevoir un code via WhatsApp')}
      icon={<Brand path={siWhatsapp.path} colour={`#${siWhatsapp.hex}`} />}
      onPick={() => void state.requestCode('WhatsApp')}
    />
    <Method
      name="SMS"
      line={t('Recevoir un code par SMS')}
      icon={<MessageSquareText color="var(--green)" aria-hidden />}
      onPick={() => void state.requestCode('SMS')}
    />
  </BottomSheet>
);

export default observer(({ page }: ScreenProps<'ForgotPasswordPage'>) => {
  const state = useOwnState(_ForgotPasswordPageState, page);
  return (
    <RecoveryFrame onBack={() => nav.close(page)} head={<Logo white />}>
      <Form className={css.form} submit={state.chooseMode}>
        <h1>{t('Mot de passe oublié')}</h1>
        <p>{t('Ne vous inquiétez pas ! Ça arrive. Veuillez entrer votre numéro de téléphone.')}</p>
        <PhoneField phone={state.phone} />
        <Button type="submit" wide>
          {t('Continuer')}
        </Button>
      </Form>
      {state.isChoosing && <MethodSelectionSheet state={state} />}
    </RecoveryFrame>
  );
});
