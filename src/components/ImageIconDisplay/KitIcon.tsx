import Drawing, { type AntdIconProps } from '@ant-design/icons/es/components/AntdIcon';
import type { IconDefinition } from '@ant-design/icons-svg/es/types';
import { camelCase, upperFirst } from 'lodash-es';
import type { ComponentType } from 'react';

export type Theme = 'outlined' | 'filled' | 'twoTone';

/** Everything that the kit's icons take, such as `spin` or `onClick`. */
export type Look = AntdIconProps;

const FOLDER = '/node_modules/@ant-design/icons-svg/es/asn';
/** The query keeps them apart from the icons that the code imports by name, which would otherwise become files too. */
const drawings = import.meta.glob<IconDefinition>('/node_modules/@ant-design/icons-svg/es/asn/*.js', {
  import: 'default',
  query: '?stored',
});

/** Stored names are written as "check-circle" or as "CheckCircleOutlined"; an unknown one draws nothing. */
export async function kitIcon(type: string, theme: Theme = 'outlined'): Promise<{ default: ComponentType<Look> }> {
  const name = upperFirst(camelCase(type));
  const load = [`${name}${upperFirst(theme)}`, `${name}Outlined`, name]
    .map((one) => drawings[`${FOLDER}/${one}.js`])
    .find(Boolean);
  const icon = await load?.();
  return { default: (look) => (icon ? <Drawing {...look} icon={icon} /> : null) };
}
