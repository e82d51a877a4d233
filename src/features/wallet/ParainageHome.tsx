// The page of the referral programme.
import { Banknote, CircleCheck, CircleHelp, Clock, Copy, Gift, LockKeyhole, Share2, UserPlus } from 'lucide-react';
import type { LucideIcon } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { nav } from '../../flow/navigator';
import { fcfa } from '../../lib/formats';
import { t } from '../../lib/translation';
import type { Parrainage } from '../../records/money';
import { IconTile } from '../../ui/cards/IconTile';
import { Button } from '../../ui/fields/Button';
import { CardsPage } from '../../ui/pages/CardsPage';
import { useOwnState } from '../../ui/pages/Frame';
import { ConnectionGuard } from '../../ui/pages/NoConnection';
import { Loading } from '../../ui/pages/Outcome';
import type { ScreenProps } from '../../ui/pages/Pages';
import { BarButton } from '../../ui/pages/TopBar';
import css from './ParainageHome.module.css';
import { _ParainageHomeState, memberName } from './ParainageHome.state';

interface Props {
  state: _ParainageHomeState;
}
interface Known extends Props {
  parrainage: Parrainage;
}

const Statistics = observer(({ parrainage }: { parrainage: Parrainage }) => {
  const tiles: [label: string, value: number, Icon: LucideIcon][] = [
    [t('Inscriptions'), parrainage.inscrits, UserPlus],
    [t('Validés'), parrainage.course, CircleCheck],
    [t('Gains'), parrainage.totalGain, Banknote],
    [t('Non validés'), parrainage.notCourse, Clock],
  ];
  return (
    <dl className={css.statistics}>
      {tiles.map(([label, value, Icon]) => (
        <div key={label}>
          <Icon aria-hidden />
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  );
});

const Invitation = observer(({ actif }: { actif: boolean }) => (
  <section className={css.card}>
    <h2>{actif ? t('Partagez votre code') : t('Pensez à votre première course')}</h2>
    <p>
      {actif
        ? t(
            'Partagez votre code de parrainage aux amie.s Conducteur/Passager et recevez ces gains après le premier trajet.',
          )
        : t('Effectuez votre premier trajet sur Kavindo pour afficher votre code de parrainage')}
    </p>
  </section>
));

const Rewards = observer(({ state }: Props) => {
  const gift = state.gift.answer;
  if (!gift) return <Loading />;
  const rows = [
    [t('Vous gagnez'), gift.parrain, t('de recharge')],
    [t('Le membre parrainé gagne'), gift.membre, t('de recharge aussi')],
  ] as const;
  return (
    <section className={css.card}>
      {rows.map(([title, amount, text]) => (
        <div key={title} className={css.reward}>
          <IconTile icon={Gift} size={44} />
          <h3>{title}</h3>
          <p>
            {fcfa(amount)} {text}
          </p>
        </div>
      ))}
    </section>
  );
});

const Code = observer(({ state, parrainage: { actif, code } }: Known) => (
  <div className={css.code}>
    <div>
      <output aria-label={t('Code parrainage')}>{actif ? code : '*******'}</output>
      {actif ? (
        <button type="button" aria-label={t('Copier le code')} onClick={state.copy}>
          <Copy aria-hidden />
        </button>
      ) : (
        <LockKeyhole aria-hidden />
      )}
    </div>
    <Button onClick={state.share}>
      <Share2 aria-hidden />
      {t('Partagez')}
    </Button>
  </div>
));

const Members = observer(({ state, parrainage: { notCourseList } }: Known) => (
  <section className={css.card}>
    <h2>{t("Filleuls n'ayant pas effectué de courses")}</h2>
    <ul>
      {notCourseList.map((member, index) => (
        <li key={member.id ?? index}>
          {memberName(member)}
          {state.chats.answer !== undefined && (
            <Button onClick={() => void state.write(member.id)}>{t('Relancer')}</Button>
          )}
        </li>
      ))}
    </ul>
  </section>
));

const Content = observer(({ state }: Props) => {
  const { answer: parrainage, isComing } = state.parrainage;
  if (isComing) return <Loading />;
  if (!parrainage) {
    return (
      <p role="alert" className={css.failed}>
        {t('Une erreur est survenue.')}
      </p>
    );
  }
  return (
    <>
      <Statistics parrainage={parrainage} />
      <Invitation actif={parrainage.actif} />
      <Rewards state={state} />
      <Code state={state} parrainage={parrainage} />
      {parrainage.notCourseList.length > 0 && <Members state={state} parrainage={parrainage} />}
    </>
  );
});

export default observer(({ page }: ScreenProps<'ParainageHome'>) => {
  const state = useOwnState(_ParainageHomeState, page);
  return (
    <ConnectionGuard>
      <CardsPage
        title={t('Parrainage')}
        end={
          <BarButton
            label={t('Aide')}
            icon={CircleHelp}
            onClick={() => void nav.push('GuidePage', { guide: 'HowMakeParrainage' })}
          />
        }
      >
        <Content state={state} />
      </CardsPage>
    </ConnectionGuard>
  );
});
