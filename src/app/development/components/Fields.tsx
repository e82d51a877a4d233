// Text fields with what is wrong with them, and buttons in their looks.
import { useState } from 'react';
import { Entry, testAll } from '../../../flow/entry';
import { Button } from '../../../ui/fields/Button';
import { ChoiceField, YesNoField } from '../../../ui/fields/ChoiceField';
import { DateField } from '../../../ui/fields/DateField';
import { Field } from '../../../ui/fields/Field';

const needed = (text: string) => (text.trim() ? undefined : 'Veuillez remplir ce champ.');

export function Fields() {
  const [name] = useState(() => new Entry({ check: needed }));
  const [fuel] = useState(() => new Entry({ start: 'GPL' }));
  const [day] = useState(() => new Entry({ start: '05/03/2025' }));
  const [isCool, cool] = useState(false);
  const [password] = useState(() => new Entry({ check: needed }));
  return (
    <>
      <Field entry={name} label="Nom" autoComplete="family-name" />
      <Field entry={password} label="Mot de passe" type="password" placeholder="••••••••" />
      <ChoiceField entry={fuel} label="Motorisation" choices={['Diesel', 'Essence']} hint="Non définie" />
      <YesNoField label="Climatisation" value={isCool} onChoose={cool} />
      <DateField entry={day} label="Date" title="Date" />
      <Button onClick={() => testAll(name, password)}>Vérifier</Button>
      <Button look="plain">Retour</Button>
      <Button look="danger">Supprimer</Button>
      <Button look="text">Mot de passe oublié ?</Button>
      <Button disabled>Suivant</Button>
    </>
  );
}
