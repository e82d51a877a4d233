// A text that must outlive a lost connection.
import { ConnectionGuard } from '../../../ui/pages/NoConnection';

export const ConnectionGuards = () => (
  <ConnectionGuard>
    <textarea aria-label="Note" rows={20} placeholder="What is typed here outlives a lost connection." />
  </ConnectionGuard>
);
