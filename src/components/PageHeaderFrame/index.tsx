import type { ReactNode } from 'react';
import PageHeaderBlock, { type PageHeaderProps } from '../PageHeaderBlock';
import styles from './pageHeaderFrame.module.css';

interface Props extends PageHeaderProps {
  children?: ReactNode;
  wrapperClassName?: string;
  top?: ReactNode;
}

/** A screen with a header that reaches to the edges; its content stands off them. */
export default function PageHeaderFrame({ children, wrapperClassName = '', top, ...header }: Props) {
  return (
    <div className={wrapperClassName}>
      {top}
      <PageHeaderBlock {...header} />
      {children && <div className={styles.content}>{children}</div>}
    </div>
  );
}
