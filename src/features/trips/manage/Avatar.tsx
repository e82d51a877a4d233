// Somebody on a trip as a disc: their verified photo with the marks of trust, or nothing but that they are a VIP.
import { Check, UserRound } from 'lucide-react';
import { observer } from 'mobx-react-lite';
import type { Reading } from '../../../flow/reading';
import { Picture } from '../../../ui/cards/Picture';
import { Spinner } from '../../../ui/pages/Spinner';
import css from './Avatar.module.css';

interface Props {
  of: { profile?: string | undefined; pictureVerified?: boolean | undefined };
  vip: Reading<boolean> | undefined;
  /** The platform has validated the account. */
  isValidated?: boolean;
}

export const Avatar = observer(({ of: { profile, pictureVerified }, vip, isValidated = false }: Props) => {
  if (vip?.answer) {
    return (
      <span className={css.avatar} data-look="vip" key="vip">
        VIP
      </span>
    );
  }
  return (
    <span className={css.avatar} data-valid={isValidated} key={vip?.isComing ? 'loading' : 'default'}>
      {vip?.isComing ? (
        <Spinner size={20} isSilent />
      ) : (
        <>
          {/* A photo that is not verified is not even asked for. */}
          <Picture
            address={pictureVerified ? profile : undefined}
            className={css.photo}
            alt=""
            placeholder={<UserRound aria-hidden />}
          />
          {isValidated && <Check className={css.valid} aria-hidden />}
        </>
      )}
    </span>
  );
});
