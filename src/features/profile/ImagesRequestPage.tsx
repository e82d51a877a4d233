// The photos that a new driver owes the platform, each with what its reviewer says.
import { Camera, Check, CircleAlert, CircleX, Headset, RefreshCw } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useState, type ReactNode } from 'react';
import { t } from '../../lib/translation';
import { Picture } from '../../ui/cards/Picture';
import { Button } from '../../ui/fields/Button';
import { Floating } from '../../ui/pages/Floating';
import { Foot } from '../../ui/pages/Foot';
import { useOwnState } from '../../ui/pages/Frame';
import type { ScreenProps } from '../../ui/pages/Pages';
import { SupportSheet } from '../../ui/pages/SupportSheet';
import { Certified } from './Certified';
import css from './ImagesRequestPage.module.css';
import { _ImagesRequestPageState } from './ImagesRequestPage.state';
import type { RequestedPhoto } from './ImagesRequestPage.state';

const badges = (): Record<string, readonly [icon: ReactNode, text: string]> => ({
  attente_validation: [<span key="icon" className={css.turning} />, t('Vérification en cours')],
  valide: [<Check key="icon" aria-hidden />, t('Validée')],
  rejetee: [<CircleX key="icon" aria-hidden />, t('Rejetée')],
});

const PhotoCard = observer(({ photo, open }: { photo: RequestedPhoto; open: () => void }) => {
  const { state, address, add, change } = photo;
  const [icon, badge] = badges()[state] ?? [];
  return (
    <section className={css.card} data-state={state} aria-label={photo.name.replace('• ', '')}>
      {badge && (
        <p className={css.badge}>
          {icon}
          {badge}
        </p>
      )}
      <button type="button" className={css.area} onClick={open}>
        {state === 'inexistant' ? (
          <span className={css.missing}>
            <Camera aria-hidden />
            {add}
          </span>
        ) : (
          <>
            <Picture
              className={css.photo}
              address={address}
              alt={photo.name.replace('• ', '')}
              placeholder={
                <span className={css.failed}>
                  <CircleAlert aria-hidden />
                  {t('Erreur de chargement')}
                </span>
              }
            />
            {state === 'attente_validation' && <span className={css.change}>{change}</span>}
          </>
        )}
      </button>
    </section>
  );
});

export default observer(({ page }: ScreenProps<'ImagesRequestPage'>) => {
  const state = useOwnState(_ImagesRequestPageState, page);
  const [isAskingSupport, askSupport] = useState(false);
  return (
    <main className={css.page}>
      <header className={css.bar}>
        <Certified text={t("Sécurité certifiée par l'APDP")} typed={6} />
        <button type="button" aria-label={t('Actualiser')} onClick={() => void state.refresh()}>
          <RefreshCw aria-hidden />
        </button>
      </header>
      <div className={css.body}>
        {state.isDone ? (
          <div className={css.done}>
            <span>
              <Check aria-hidden />
            </span>
            <p>{t('Toutes vos photos ont été vérifiées ')}</p>
          </div>
        ) : (
          state.photos.map(photo => (
            <PhotoCard key={photo.displayType} photo={photo} open={() => void state.open(photo)} />
          ))
        )}
      </div>
      <Foot>
        <Button wide onClick={() => void state.goOn()}>
          {t('Continuer')}
        </Button>
      </Foot>
      <Floating left="100% / 1.3" top="var(--height) / 2.8" glow="var(--green)">
        <button
          type="button"
          className={css.support}
          aria-label={t('Contacter le support')}
          onClick={() => askSupport(true)}
        >
          <Headset aria-hidden />
        </button>
      </Floating>
      {isAskingSupport && <SupportSheet onClose={() => askSupport(false)} />}
    </main>
  );
});
