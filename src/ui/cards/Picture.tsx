// A picture that a record names: one of the back end's own is fetched with the driver's token, any other without.
import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ReactNode } from 'react';
import { pictures } from '../../services/pictures';
import { Spinner } from '../pages/Spinner';
import { Block } from './Blocks';
import css from './Picture.module.css';

interface Look {
  alt: string;
  /** Gives the size, also while the picture is on its way. */
  className?: string | undefined;
  /** What stands there when there is no picture, or none to be had. */
  placeholder: ReactNode;
  /** What stands there until it has come: a moving grey block, a turning ring, or what stands there without one. */
  before?: 'block' | 'ring' | 'placeholder';
}
interface Props extends Look {
  /** A whole address, or a path of the back end. */
  address: string | undefined;
  /** Whether it may stay on the phone, where it is there at once the next time; else the app forgets it when it closes. */
  isKept?: boolean;
}

/** One of the back end's own. */
const Own = observer(({ own, isKept, ...look }: Look & { own: string; isKept: boolean }) => {
  /** None until the picture has come, null when it will not. */
  const [source, setSource] = useState<string | null>();
  const version = pictures.version(own);
  useEffect(() => {
    let url: string | null = null;
    let isShown = true;
    const show = (picture?: Blob) => {
      if (!isShown) return;
      url = picture ? URL.createObjectURL(picture) : null;
      setSource(url);
    };
    pictures.get(own, isKept).then(show, () => show());
    return () => {
      isShown = false;
      if (url) URL.revokeObjectURL(url);
    };
  }, [own, isKept, version]);
  return <Image source={source} {...look} />;
});

export const Ring = ({ className = '' }: { className?: string | undefined }) => (
  <i className={`${css.ring} ${className}`}>
    <Spinner size={20} isSilent />
  </i>
);

const Image = ({ source, placeholder, before = 'block', ...image }: Look & { source: string | null | undefined }) => {
  /** The one drawn before stands until a newer one has come. */
  const [isDrawn, setDrawn] = useState(false);
  const [broken, setBroken] = useState<string>();
  if (source === null || (source && broken === source)) return placeholder;
  return (
    <>
      {!isDrawn && before === 'block' && <Block className={image.className} />}
      {!isDrawn && before === 'ring' && <Ring className={image.className} />}
      {!isDrawn && before === 'placeholder' && placeholder}
      {source && (
        <img
          {...image}
          src={source}
          style={isDrawn ? undefined : { display: 'none' }}
          draggable={false}
          referrerPolicy="no-referrer"
          onLoad={() => setDrawn(true)}
          onError={() => setBroken(source)}
        />
      )}
    </>
  );
};

export const Picture = ({ address, isKept = true, ...look }: Props) => {
  const own = address && pictures.ownAddress(address);
  if (own) return <Own key={own} own={own} isKept={isKept} {...look} />;
  return <Image key={address} source={address || null} {...look} />;
};
