/** The content of the settings dialog: the panel of the node's type, the node as text, and the help. */
import { Tabs } from 'antd';
import { useState } from 'react';
import type { SchemaType } from '@/admin/templates/types';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import type { Panel, PanelProps, SchemaNode } from '../contract';
import {
  ArraySettings,
  BooleanSettings,
  NumberSettings,
  ObjectSettings,
  StringSettings,
  WidgetConfigHelp,
} from '../panels';
import { useEditor } from './context';
import styles from './editor.module.css';
import { NodeJson } from './NodeJson';
import { inLang, JSONPATH_JOIN_CHAR, setDeep, typeOf } from './schemaEditorUtils';

const PANELS: Partial<Record<SchemaType, Panel>> = {
  string: StringSettings,
  number: NumberSettings,
  integer: NumberSettings,
  boolean: BooleanSettings,
  array: ArraySettings,
  object: ObjectSettings,
};

interface Props {
  /** The edited node as JSON text. */
  data: string;
  /** What is wrong with the text that is being typed. */
  fault?: string;
  onFault: (fault?: string) => void;
}

export function FieldSettingsPanel({ data, fault, onFault }: Props) {
  const { changeCustomValue } = useEditor();
  const [open, setOpen] = useState('ui');
  const node = JSON.parse(data) as SchemaNode;
  const items = [
    { key: 'ui', label: inLang('设置', 'Settings'), children: <TypeSettings node={node} /> },
    {
      key: 'json',
      label: 'JSON',
      children: (
        <NodeJson
          node={node}
          onChange={(changed, problem) => {
            onFault(problem);
            if (changed) changeCustomValue(changed);
          }}
        />
      ),
    },
    {
      key: 'ConfigRef',
      label: inLang('配置参考', 'Reference'),
      children: <WidgetConfigHelp hideTitle />,
    },
  ];
  return (
    <Tabs
      className={styles.settings}
      tabPlacement={usePhone() ? 'top' : 'start'}
      destroyOnHidden
      activeKey={open}
      items={items}
      // The settings would be drawn from the last text that was valid, and what is being typed be lost.
      onChange={(key) => (fault ? message.error(fault) : setOpen(key))}
    />
  );
}

/** The panel changes a node of its own, which then becomes the dialog's value. */
function TypeSettings({ node }: { node: SchemaNode }) {
  const { changeCustomValue } = useEditor();
  const type = typeOf(node);
  const Settings = PANELS[type];
  const onChange: PanelProps['onChange'] = (value, key, changed) => {
    setDeep(changed, type === 'object' ? key.split(JSONPATH_JOIN_CHAR) : [key], value);
    changeCustomValue(changed);
  };
  return Settings && <Settings data={node} onChange={onChange} />;
}
