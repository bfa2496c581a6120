import { type ComponentProps, useEffect, useState } from 'react';
import { getAllImageIcon } from '@/core/lookups';
import ImageIconDisplay from '../ImageIconDisplay';

type Props = Omit<ComponentProps<typeof ImageIconDisplay>, 'type'> & { type?: string };

/** Draws the picture that is stored under a code, or else the icon of that name. */
export default function ImageIcon({ type, ...props }: Props) {
  const [pictures, setPictures] = useState<Record<string, string>>();
  useEffect(() => void getAllImageIcon('image_icon', 'ImageIconQuery').then(setPictures), []);

  if (!pictures || !type) return null;
  // Names of icons, such as "filter", are also names of what every list or record inherits.
  const picture = Object.hasOwn(pictures, type) && pictures[type];
  if (!picture) return <ImageIconDisplay type={type} {...props} />;
  return <img src={picture} alt="" className={props.className} style={{ height: '1em', ...props.style }} />;
}
