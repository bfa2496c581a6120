import { omit } from 'lodash-es';
import type { ReactNode } from 'react';
import { configOf } from '@/admin/templates/fields';
import { commonGroups } from '@/engine/commonSettings';
import { fieldSettings } from '@/engine/schemaSettings';
import type { Settings } from '@/engine/settings';
import type { PanelProps } from '../contract';
import { onChange } from '../editor/schemaEditorUtils';
import { SettingGroup } from './Group';
import { useKnown } from './known';
import { furtherSettings, panelKeys, WidgetPanel } from './widgetPanels';

interface Props extends PanelProps {
  /** What only the field's type has. */
  children?: ReactNode;
}

/** What every field can be told, with the panel of its widget behind the choice of the widget. */
export function CommonWidgetSettings({ children, ...panel }: Props): ReactNode {
  const { vocabulary } = useKnown();
  const { data } = panel;
  const config = { record: configOf(data), change: (key: string, value: unknown) => onChange(panel, [key], value) };
  const shown = panelKeys(data, vocabulary);
  return (
    <>
      <SettingGroup title={['基本', 'Basics']} settings={fieldSettings} {...onNode(panel)} />
      <WidgetPanel {...panel} />
      <SettingGroup
        title={shown.length ? ['组件的其他设置', 'More of the widget'] : ['组件设置', 'Widget']}
        isFolded={shown.length > 0}
        settings={furtherSettings(data, vocabulary)}
        {...config}
      />
      {children}
      {commonGroups.map(({ title, settings }) => (
        <SettingGroup key={title[0]} title={title} isFolded settings={omit(settings, shown) as Settings} {...config} />
      ))}
    </>
  );
}

/** For settings that stand on the node itself, or on a path from it. */
export const onNode = (panel: PanelProps) => ({
  record: panel.data,
  change: (key: string, value: unknown) => {
    const path = key.split('.');
    const [last = ''] = path.splice(-1);
    onChange(panel, [last], value, path.length ? path : null);
  },
});
