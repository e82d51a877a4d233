// Text fields with what is wrong with them, and buttons in their looks.
import { useState } from 'react';
import { Entry, testAll } from '../../../flow/entry';
import { Button } from '../../../ui/fields/Button';
import { Field } from '../../../ui/fields/Field';

const needed = (text: string) => (text.trim() ? undefined : 'Veuillez remplir ce champ.');

export function Fields() {
  const [name] = useState(() => new Entry({ check: needed }));
  const [password] = useState(() => new Entry({ check: needed }));
  return (
    <>
      <Field entry={name} label="Nom" autoComplete="family-name" />
      <Field entry={password} label="Mot de passe" type="password" placeholder="••••••••" />
      <Button onClick={() => testAll(name, password)}>Vérifier</Button>
      <Button look="plain">Retour</Button>
      <Button look="danger">Supprimer</Button>
      <Button look="text">Mot de passe oublié ?</Button>
      <Button disabled>Suivant</Button>
    </>
  );
}
