// Whatever an `await` or a callback brings is assigned as it comes: without this, MobX warns of it during development.
import { configure } from 'mobx';

if (import.meta.env.DEV) configure({ enforceActions: 'never' });
