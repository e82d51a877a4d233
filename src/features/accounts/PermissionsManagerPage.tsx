// The permissions gate: a switch for each thing that the phone must allow before a driver can work.
import { CircleQuestionMark, Headset } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import { useRef, useState } from 'react';
import { nav } from '../../flow/navigator';
import { t } from '../../lib/translation';
import type { Permission } from '../../phone/permissions';
import { permissionsService } from '../../services/PermissionsService';
import { Button } from '../../ui/fields/Button';
import { Floating } from '../../ui/pages/Floating';
import { Foot } from '../../ui/pages/Foot';
import type { ScreenProps } from '../../ui/pages/Pages';
import { Logo } from '../../ui/pages/Logo';
import { useOwnState } from '../../ui/pages/Frame';
import { SupportSheet } from '../../ui/pages/SupportSheet';
import css from './PermissionsManagerPage.module.css';
import { _PermissionsManagerPageState } from './PermissionsManagerPage.state';

interface Tile {
  permission: Permission;
  title: string;
  description: string;
}

const tiles = (): Tile[] => [
  {
    permission: 'notifications',
    title: t('Notifications'),
    description: t('Faites glisser le curseur vers la droite pour autoriser les notifications push'),
  },
  {
    permission: 'positionService',
    title: t('Service de localisation'),
    description: t('Allez dans Réglages > Localisation et activez le service de localisation'),
  },
  {
    permission: 'position',
    title: t('Ma localisation en arrière-plan'),
    description: t('Faites glisser le curseur vers la droite puis sélectionnez "Toujours autoriser"'),
  },
  {
    permission: 'microphone',
    title: t('Microphone'),
    description: t("Faites glisser le curseur vers la droite pour autoriser l'accès au microphone"),
  },
  {
    permission: 'overlay',
    title: t('Affichage hors-application'),
    description: permissionsService.deviceHasNoOverlayControl
      ? t("Cette fonctionnalité n'est pas disponible sur votre appareil")
      : t("Faites glisser le curseur vers la droite puis autorisez l'affichage par dessus d'autres applications"),
  },
  {
    permission: 'battery',
    title: t('Optimisation de la batterie'),
    description: t(
      "Faites glisser le curseur vers la droite puis dans la liste des applications, désactivez l'optimisation pour Kavindo",
    ),
  },
];

/** In px: browsers take smaller moves of a finger for a tap. */
const SLIDE = 16;

const PermissionTile = observer(({ tile, onTap }: { tile: Tile; onTap: () => void }) => {
  const { permission, title, description } = tile;
  const from = useRef(0);
  return (
    <button
      type="button"
      role="switch"
      aria-checked={permissionsService.stands(permission)}
      aria-label={title}
      className={css.tile}
      onPointerDown={({ clientX }) => (from.current = clientX)}
      // The words ask for a slide, and no click follows on that. A mouse clicks all the same.
      onPointerUp={({ pointerType, clientX }) => {
        if (pointerType === 'touch' && clientX - from.current > SLIDE) onTap();
      }}
      onClick={onTap}
    >
      <span className={css.words}>
        <strong>{title}</strong>
        <small>{description}</small>
      </span>
      <i className={css.track} />
    </button>
  );
});

export default observer(({ page }: ScreenProps<'PermissionsManagerPage'>) => {
  const state = useOwnState(_PermissionsManagerPageState, page);
  const [isAskingSupport, askSupport] = useState(false);
  return (
    <main className={css.page}>
      <div className={css.list}>
        <header>
          <Logo />
          <h1>{t('Activez toutes les permissions')}</h1>
        </header>
        {tiles().map(tile => (
          <PermissionTile
            key={tile.permission}
            tile={tile}
            onTap={() => void state.request(tile.permission, tile.title)}
          />
        ))}
      </div>
      {(permissionsService.hasAllPermissions || page.needs.isForCall) && (
        <Foot>
          <Button wide onClick={state.close}>
            {t('Fermer')}
          </Button>
        </Foot>
      )}
      <Floating left="10 * var(--w)" top="40 * var(--h)" glow="var(--green)">
        <div className={css.help}>
          <button type="button" aria-label={t('Contacter le support')} onClick={() => askSupport(true)}>
            <Headset aria-hidden />
          </button>
          <button type="button" aria-label={t('Comment ça marche ?')} onClick={() => void nav.push('HowItWorks')}>
            <CircleQuestionMark aria-hidden />
          </button>
        </div>
      </Floating>
      {isAskingSupport && <SupportSheet onClose={() => askSupport(false)} />}
    </main>
  );
});
