// A question in both its manners, and a dialog with a long content of its own.
import { useState } from 'react';
import { ask, askReason } from '../../../flow/dialogs';
import { Entry } from '../../../flow/entry';
import { checkProfile } from '../../../tasks/profile-check';
import { showWalletDialog } from '../../../tasks/wallet-question';
import { Button } from '../../../ui/fields/Button';
import { ModernDialog } from '../../../ui/pages/ModernDialog';
import { usePage } from '../../../ui/pages/Frame';

const long = Array.from({ length: 40 }, (_, index) => `Ligne ${index + 1}`);

export function ModernDialogs() {
  const page = usePage();
  const [answer, setAnswer] = useState('');
  const [isOpen, open] = useState(false);
  const question = async (outside: boolean) => {
    const choices = [
      { label: 'Non', value: false, look: 'refuse' as const },
      { label: 'Oui', value: true },
    ];
    const message = 'Le passager en sera informé.';
    setAnswer(String(await ask(page, { title: 'Voulez-vous annuler la course ?', message, choices, outside })));
  };
  const [reason] = useState(() => new Entry({ check: text => (text.trim() ? undefined : 'Expliquez les raisons') }));
  const askWhy = async () =>
    setAnswer(String(await askReason(page, { title: 'Annulation', yes: 'Confirmer', no: 'Fermer', reason })));
  const profile = async () =>
    setAnswer(String(await checkProfile(page, { message: 'Complétez les informations pour continuer :' })));
  const wallet = async () => setAnswer(String(await showWalletDialog(page)));
  const close = () => open(false);
  return (
    <>
      <Button onClick={() => void question(false)}>Question</Button>
      <Button onClick={() => void question(true)}>Question qui se ferme à côté</Button>
      <Button onClick={() => void wallet()}>Portefeuille</Button>
      <Button onClick={() => void askWhy()}>Raison</Button>
      <Button onClick={() => void profile()}>Profil</Button>
      <Button onClick={() => open(true)}>Long contenu</Button>
      <output>{answer}</output>
      {isOpen && (
        <ModernDialog title="Conditions" onClose={close} actions={<Button onClick={close}>D’accord</Button>}>
          {long.map(line => (
            <p key={line}>{line}</p>
          ))}
        </ModernDialog>
      )}
    </>
  );
}
