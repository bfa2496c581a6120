import type { CSSProperties } from 'react';
import { insist, later } from '../later';

interface Props {
  /** An icon of the kit, such as "read" or "check-circle", or a class of the icon font, which begins with "icon-". */
  type: string;
  theme?: 'outlined' | 'filled' | 'twoTone';
  style?: CSSProperties;
  className?: string;
}

/** Any icon of the kit can be asked for, so all of them are loaded when the first one is. */
const KitIcon = later(
  () => insist(() => import('./KitIcon')),
  ({ className, style }) => (
    <span className={`anticon ${className ?? ''}`} style={{ width: '1em', ...(style as CSSProperties) }} />
  ),
);

/** Draws the icon of that name. */
export default function ImageIconDisplay({ type, ...props }: Props) {
  const { style, className = '' } = props;
  if (type.startsWith('icon-')) return <i className={`${type} ${className}`} style={style} />;
  return <KitIcon type={type} {...props} />;
}
