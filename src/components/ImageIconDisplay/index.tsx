import { type CSSProperties, lazy, Suspense } from 'react';

interface Props {
  /** An icon of the kit, such as "read" or "check-circle", or a class of the icon font, which begins with "icon-". */
  type: string;
  theme?: 'outlined' | 'filled' | 'twoTone';
  style?: CSSProperties;
  className?: string;
}

/** Any icon of the kit can be asked for, so all of them are loaded when the first one is. */
const KitIcon = lazy(() => import('./KitIcon'));

/** Draws the icon of that name. */
export default function ImageIconDisplay({ type, ...props }: Props) {
  const { style, className = '' } = props;
  if (type.startsWith('icon-')) return <i className={`${type} ${className}`} style={style} />;
  const place = <span className={`anticon ${className}`} style={{ width: '1em', ...style }} />;
  return (
    <Suspense fallback={place}>
      <KitIcon type={type} {...props} />
    </Suspense>
  );
}
