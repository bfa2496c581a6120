import * as kit from '@ant-design/icons';
import { camelCase, upperFirst } from 'lodash-es';
import { type ComponentType, type CSSProperties, createElement } from 'react';

interface Props {
  type: string;
  theme?: 'outlined' | 'filled' | 'twoTone';
  style?: CSSProperties;
  className?: string;
}

const icons = kit as unknown as Record<string, ComponentType<Omit<Props, 'type' | 'theme'>> | undefined>;

/** Stored names are written as "check-circle" or as "CheckCircleOutlined"; an unknown one draws nothing. */
export default function KitIcon({ type, theme = 'outlined', ...props }: Props) {
  const name = upperFirst(camelCase(type));
  const icon = icons[`${name}${upperFirst(theme)}`] ?? icons[`${name}Outlined`] ?? icons[name];
  return icon ? createElement(icon, props) : null;
}
