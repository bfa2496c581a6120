/*
 * Draws a small button with only an icon, whose text serves as tooltip and as accessible name.
 */
import { Button } from 'antd';
import type { ReactNode, Ref } from 'react';

interface Props {
  text: string;
  icon: ReactNode;
  onClick?: () => void;
  ref?: Ref<HTMLButtonElement>;
}

/**
 * The rest is spread onto the button, so the ref and handlers that a surrounding Dropdown adds get
 * there too.
 */
export const IconButton = ({ text, icon, ...button }: Props) => (
  <Button type="text" size="small" icon={icon} title={text} aria-label={text} {...button} />
);
