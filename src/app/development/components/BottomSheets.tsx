// Bottom sheets: a short one, a long one, and one that only its button closes.
import { useState } from 'react';
import { BottomSheet } from '../../../ui/pages/BottomSheet';
import { Button } from '../../../ui/fields/Button';

const lines = Array.from({ length: 60 }, (_, index) => `Ligne ${index + 1}`);

export function BottomSheets() {
  const [shown, show] = useState<'short' | 'long' | 'fixed'>();
  return (
    <>
      <Button onClick={() => show('short')}>Court</Button>
      <Button onClick={() => show('long')}>Long</Button>
      <Button onClick={() => show('fixed')}>Fermé par son bouton seulement</Button>
      {shown && (
        <BottomSheet label="Feuille" fixed={shown === 'fixed'} onClose={() => show(undefined)}>
          {lines.slice(0, shown === 'long' ? 60 : 3).map(line => (
            <p key={line}>{line}</p>
          ))}
          <Button onClick={() => show(undefined)}>Fermer</Button>
        </BottomSheet>
      )}
    </>
  );
}
