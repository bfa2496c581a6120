/** Titles and labels with a mark: something has still to be done, or is done. */
import type { CSSProperties, ReactNode } from 'react';
import ImageIconDisplay from '@/components/ImageIconDisplay';

interface MarkerProps {
  children?: ReactNode;
  /** Behind the title for every position but "left". */
  starPosition?: string;
  /** An icon in place of the star. */
  iconType?: string;
  style?: CSSProperties;
}

export const RedStarText = ({ children, starPosition = 'left', iconType, style }: MarkerProps): ReactNode => {
  const marker = iconType ? <ImageIconDisplay type={iconType} style={style} /> : <span className="form-star">*</span>;
  return (
    <span className="form-marked">
      {starPosition === 'left' && marker}
      {children}
      {starPosition !== 'left' && marker}
    </span>
  );
};

const DONE: CSSProperties = { color: 'green', fontSize: '14px' };

export const MustDoneTabHasDone = (props: MarkerProps): ReactNode => (
  <RedStarText {...props} iconType="check" style={DONE} />
);

export const MustDoneTabNotDone = (props: MarkerProps): ReactNode => <RedStarText {...props} />;

export const MustDoneTab = ({ status, ...props }: MarkerProps & { status?: string }): ReactNode =>
  status === 'hasDone' ? <MustDoneTabHasDone {...props} /> : <MustDoneTabNotDone {...props} />;

export default RedStarText;
