// A phone number with its country, checked as the forms do it.
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { PhoneEntry } from '../../../flow/phone-entry';
import { Button } from '../../../ui/fields/Button';
import { usePage } from '../../../ui/pages/Frame';
import { PhoneField } from '../../../ui/fields/PhoneField';

export const PhoneFields = observer(() => {
  const page = usePage();
  const [phone] = useState(() => new PhoneEntry());
  useEffect(() => void phone.followSim(page), [phone, page]);
  return (
    <>
      <PhoneField phone={phone} />
      <Button wide onClick={() => (phone.prefixFault ? phone.number.refuse(phone.prefixFault) : phone.number.test())}>
        Vérifier
      </Button>
    </>
  );
});
