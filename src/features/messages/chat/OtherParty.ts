// Somebody the driver writes with: the name that they show others, followed live, and their picture.
import { makeAutoObservable } from 'mobx';
import { FirebaseAPI } from '../../../data/documents/FirebaseAPI';
import { repository } from '../../../data/repository';

export class OtherParty {
  readonly id: number;
  /** "--" when it cannot be read. */
  name = '';
  /** None while it is on its way, null when it cannot be had. */
  picture: { address: string | undefined } | null | undefined;

  constructor(id: number) {
    this.id = id;
    makeAutoObservable(this, { id: false }, { autoBind: true });
  }

  follow(): () => void {
    repository.getPersonDetails({ id: this.id }).then(
      ({ profile }) => (this.picture = { address: profile || undefined }),
      error => {
        console.warn(`Somebody's picture is not shown. ${String(error)}`);
        this.picture = null;
      },
    );
    const show = (profile?: { username?: string }) => (this.name = profile?.username ?? '--');
    return FirebaseAPI.getUserName(this.id).listen(show, () => show());
  }
}
