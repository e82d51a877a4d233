// One parent's booking on a school trip: the children with their next step, the money, and the ways to the parent.
import { ArrowLeft, ArrowRight, Wallet } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../../flow/navigator';
import { shortName } from '../../../lib/formats';
import { t } from '../../../lib/translation';
import type { KidData, KidTravel } from '../../../records/school';
import { Person } from '../../../ui/cards/Person';
import { ChildPhoto } from './ChildPhoto';
import type { DriverTrajetcontroller } from './DriverTrajetcontroller';
import { StepButton } from './StepButton';
import css from './TravelKidItem.module.css';

type Props = { trip: DriverTrajetcontroller };

const toSchool = ['MATIN/ALLER', 'MIDI/ALLER'];

const Child = observer(({ trip, child, nature = '' }: Props & { child: KidData; nature: string | undefined }) => {
  const Direction = toSchool.includes(nature) ? ArrowRight : ArrowLeft;
  return (
    <li>
      <div className={css.child}>
        <button type="button" onClick={() => void nav.push('KidDetails', { child: child.id ?? 0 })}>
          <ChildPhoto address={child.profil_link} />
          <b>{shortName(child.firstname, child.lastname, { between: ' ', isCapital: true })}</b>
        </button>
        <StepButton trip={trip} child={child.id} />
      </div>
      <p className={css.way}>
        <span>{child.home}</span>
        <Direction aria-hidden />
        <span>{child.schoolAdresse}</span>
      </p>
    </li>
  );
});

export const TravelKidItem = observer(({ trip, kidTravel }: Props & { kidTravel: KidTravel }) => {
  const { enfants, nature, prix_conducteur = 0, mode_paiement, parent } = kidTravel;
  const isCash = mode_paiement === 'ESPECE';
  return (
    <article className={css.card}>
      <ul>
        {trip
          .childrenInPlace(enfants)
          .map(
            ({ enfant }, index) =>
              enfant && <Child key={enfant.id ?? `at ${index}`} trip={trip} child={enfant} nature={nature} />,
          )}
      </ul>
      <p className={css.money}>
        <Wallet aria-hidden />
        <b>{Math.trunc(prix_conducteur)} fcfa</b>
        <em>{isCash ? t('Espèces') : t('Portefeuille')}</em>
      </p>
      {parent && <Person person={parent} picture={parent.profile} />}
    </article>
  );
});
