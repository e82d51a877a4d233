// A picture that a record names: one of the back end's own is fetched with the driver's token, any other without.
import { observer } from 'mobx-react-lite';
import { useEffect, useState, type ReactNode } from 'react';
import { pictures } from '../../services/pictures';

interface Props {
  /** A whole address, or a path of the back end. */
  address: string | undefined;
  alt: string;
  className?: string | undefined;
  /** What stands there without a picture, and until it has come. */
  placeholder: ReactNode;
}

/** One picture at one address. */
const Kept = observer(({ own, placeholder, ...image }: Omit<Props, 'address'> & { own: string }) => {
  const [source, setSource] = useState<string>();
  const version = pictures.version(own);
  useEffect(() => {
    let url: string | undefined;
    let isShown = true;
    const show = (picture?: Blob) => {
      if (!isShown) return;
      url = picture && URL.createObjectURL(picture);
      setSource(url);
    };
    pictures.get(own).then(show, () => show());
    return () => {
      isShown = false;
      if (url) URL.revokeObjectURL(url);
    };
  }, [own, version]);
  return source ? <Image source={source} placeholder={placeholder} {...image} /> : placeholder;
});

const Image = ({ source, placeholder, ...image }: Omit<Props, 'address'> & { source: string }) => {
  const [broken, setBroken] = useState<string>();
  return broken === source ? (
    placeholder
  ) : (
    <img {...image} src={source} draggable={false} referrerPolicy="no-referrer" onError={() => setBroken(source)} />
  );
};

export const Picture = ({ address, ...rest }: Props) => {
  const own = address && pictures.ownAddress(address);
  if (own) return <Kept key={own} own={own} {...rest} />;
  return address ? <Image source={address} {...rest} /> : rest.placeholder;
};
