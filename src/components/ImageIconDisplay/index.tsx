import { memoize } from 'lodash-es';
import type { ComponentType } from 'react';
import { insist, later } from '../later';
import type { Look, Theme } from './KitIcon';

interface Props extends Look {
  /** An icon of the kit, such as "read" or "check-circle", or a class of the icon font, which begins with "icon-". */
  type: string;
  theme?: Theme;
}

/** Draws the icon of that name. */
export default function ImageIconDisplay({ type, theme, ...look }: Props) {
  if (type.startsWith('icon-')) return <i className={`${type} ${look.className ?? ''}`} style={look.style} />;
  const Icon = iconOf(type, theme);
  return <Icon {...look} />;
}

/** Any icon of the kit can be asked for; each is loaded when it is first drawn. */
const iconOf = memoize(
  (type: string, theme?: Theme): ComponentType<Look> =>
    later(
      () => insist(async () => (await import('./KitIcon')).kitIcon(type, theme)),
      ({ className, style }: Look) => (
        <span className={`anticon ${className ?? ''}`} style={{ width: '1em', ...style }} />
      ),
    ),
  (type, theme) => `${type} ${theme}`,
);
