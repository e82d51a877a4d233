// The glowing button: for a usual act, for a dangerous one, and switched off.
import { GlowingCommandButton } from '../../../ui/fields/GlowingCommandButton';

export const CommandButtons = () => (
  <>
    <GlowingCommandButton>Connexion</GlowingCommandButton>
    <GlowingCommandButton look="danger">Supprimer</GlowingCommandButton>
    <GlowingCommandButton disabled>Partager</GlowingCommandButton>
  </>
);
