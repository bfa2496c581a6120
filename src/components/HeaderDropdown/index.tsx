import { Dropdown, type DropdownProps } from 'antd';
import styles from './headerDropdown.module.css';

interface Props extends DropdownProps {
  overlayClassName?: string;
}

/** The kit's dropdown as the header's menus look. */
export default function HeaderDropdown({ overlayClassName = '', ...props }: Props) {
  return <Dropdown {...props} classNames={{ root: `${styles.overlay} ${overlayClassName}` }} />;
}
