// The invoice of a finished ride in figures: the way, what makes up the price, and how the total is shared.
import { ChevronDown } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useId, useState, type ReactNode } from 'react';
import { t } from '../../lib/translation';
import type { Label } from '../../lib/translation';
import type { VehicleClass } from '../../lib/vehicles';
import type { FactureVtc } from '../../records/ride';
import { CardsPage } from '../../ui/pages/CardsPage';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Failed, Loading } from '../../ui/pages/Outcome';
import { useOwnState } from '../../ui/pages/Frame';
import { VehiclePicture } from '../../ui/cards/VehiclePicture';
import css from './FactureDetails.module.css';
import { _FactureDetailsState } from './FactureDetails.state';
import { francs, paymentRows, priceRows, rideRows, shareRows } from './invoice-rows';
import type { DetailRow, SumRow } from './invoice-rows';
import { MapsFacture } from './MapsFacture';

const twoWheels = 'Véhicule à deux roues pour la course';
const threeWheels = 'Véhicule à trois roues pour la course';
const fourWheels = 'Véhicule à quatre roues pour la course';
const classes: Record<VehicleClass, readonly [title: Label, description: Label] | undefined> = {
  ZEM: ['Zem', twoWheels],
  TRICYCLE: ['Tricycle', threeWheels],
  BASIC: ['Basic', fourWheels],
  FLEX: ['Flex', fourWheels],
  CONFORT: ['Confort', fourWheels],
  VIP: ['Vip', fourWheels],
  BUS: undefined,
};

const Vehicle = observer(({ kind = '' }: { kind: string | undefined }) => {
  const texts = Object.hasOwn(classes, kind) && classes[kind as VehicleClass];
  if (!texts) return null;
  const [title, description] = texts;
  return (
    <div className={css.vehicle}>
      <VehiclePicture kind={kind} />
      <div>
        <h2>{t(title)}</h2>
        <p>{t(description)}</p>
      </div>
    </div>
  );
});

interface SectionProps {
  title: string;
  subtitle: ReactNode;
  /** Also shown while the section is closed. */
  footer?: ReactNode;
  children: ReactNode;
}

function Section({ title, subtitle, footer, children }: SectionProps) {
  const [isOpen, setOpen] = useState(false);
  const id = useId();
  return (
    <section className={css.section}>
      <button type="button" aria-expanded={isOpen} aria-controls={id} onClick={() => setOpen(!isOpen)}>
        <span>
          <b>{title}</b>
          {subtitle}
        </span>
        <ChevronDown aria-hidden />
      </button>
      {isOpen && (
        <div className={css.content} id={id}>
          {children}
        </div>
      )}
      {footer}
    </section>
  );
}

const Details = ({ rows }: { rows: DetailRow[] }) => (
  <dl className={css.details}>
    {rows.map(({ label, value, sub, icon: Icon }) => (
      <div key={label}>
        <Icon aria-hidden />
        <dt>
          {label}
          {sub && <small>{sub}</small>}
        </dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);
const Sums = ({ rows }: { rows: SumRow[] }) => (
  <dl className={css.sums}>
    {rows.map(([label, value]) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);

/** Whatever marks a name carries, the arrow points to the arrival. */
const Way = ({ from, to }: { from: string | undefined; to: string | undefined }) => (
  <>
    <bdi>{from}</bdi> {'->'} <bdi>{to}</bdi>
  </>
);

function Figures({ facture, typeCourse }: { facture: FactureVtc; typeCourse: string }) {
  const { lieu_depart, lieu_arrive } = facture;
  const total: SumRow = ['Montant total', francs(facture.cout_total)];
  return (
    <>
      <Vehicle kind={facture.type} />
      <Section title="Départ - Arrivée" subtitle={<Way from={lieu_depart?.nom} to={lieu_arrive?.nom} />}>
        <MapsFacture depart={lieu_depart} arrive={lieu_arrive} />
      </Section>
      <Section title="Détails de la course" subtitle="Les détails de la distance et de la durée">
        <Details rows={rideRows(facture)} />
      </Section>
      <Section title="Détails de la facture" subtitle="Les détails de la facturation" footer={<Sums rows={[total]} />}>
        <Details rows={priceRows(facture, typeCourse)} />
      </Section>
      <Section title="Détails de paiements" subtitle="Les détails de paiements">
        <Details rows={paymentRows(facture)} />
        <Sums rows={shareRows(facture)} />
      </Section>
    </>
  );
}

export default observer(({ page }: ScreenProps<'FactureDetails'>) => {
  const { answer, isComing, load } = useOwnState(_FactureDetailsState, page).facture;
  return (
    <CardsPage title={t('Détails de la facture')}>
      {answer ? (
        <Figures facture={answer} typeCourse={page.needs.courseData.typeCourse} />
      ) : isComing ? (
        <Loading />
      ) : (
        <Failed retry={() => void load()} />
      )}
    </CardsPage>
  );
});
