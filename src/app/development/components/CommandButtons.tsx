import { GlowingCommandButton } from '../../../ui/GlowingCommandButton';

export const CommandButtons = () => (
  <>
    <GlowingCommandButton>Connexion</GlowingCommandButton>
    <GlowingCommandButton look="danger">Supprimer</GlowingCommandButton>
    <GlowingCommandButton disabled>Partager</GlowingCommandButton>
  </>
);
