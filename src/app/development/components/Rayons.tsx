// The search radius. It asks the simulator, which needs a signed-in driver.
import { useState } from 'react';
import { repository } from '../../../data/repository';
import { RayonComponentCustom } from '../../../features/home/RayonComponent';
import { userProvider } from '../../../holders/UserProvider';
import { Button } from '../../../ui/fields/Button';

const step = (by: number) => async () => {
  const rayon = (userProvider.rayon ?? 0) + by;
  await repository.updateRayon({ rayon });
  userProvider.addRayon(rayon);
};

export function Rayons() {
  const [open, setOpen] = useState(false);
  const show = () => {
    void userProvider.reloadUserRayon();
    setOpen(true);
  };
  return (
    <>
      <Button onClick={show}>Rayon</Button>
      {open && <RayonComponentCustom increment={step(1)} decrement={step(-1)} onClose={() => setOpen(false)} />}
    </>
  );
}
