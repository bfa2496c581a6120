/** The settings of a node, by its type. */
import { type ReactNode, useMemo } from 'react';
import {
  furtherListSettings,
  pageSettings,
  pickedRowSettings,
  screenListSettings,
  valueSettings,
} from '@/engine/schemaSettings';
import type { Settings } from '@/engine/settings';
import type { Panel, PanelProps } from '../contract';
import { useEditor } from '../editor/context';
import { onChangeListSchema } from '../editor/schemaEditorUtils';
import { CommonWidgetSettings, onNode } from './CommonWidgetSettings';
import { Group, SettingGroup } from './Group';
import { KnownAs, PanelFrame, useKnown } from './known';
import { WidgetPanelMap } from './widgetPanels';

/**
 * What each type's panel adds to the common ones: settings is drawn as a folded group at the end,
 * children just before it. Everything else is the PanelProps of the node and is passed on
 * unchanged.
 */
interface TypeProps extends PanelProps {
  /** What only the values of the type have. */
  settings: Settings;
  children?: ReactNode;
}

/**
 * PanelFrame has to be outermost, because what is drawn in it calls useKnown, which throws without
 * a surrounding context. The children are therefore free to use it as well, as RowSettings does.
 */
const TypeSettings = ({ settings, children, ...panel }: TypeProps) => (
  <PanelFrame>
    <CommonWidgetSettings {...panel}>
      {children}
      <SettingGroup title={['取值', 'Its values']} isFolded settings={settings} {...onNode(panel)} />
    </CommonWidgetSettings>
  </PanelFrame>
);

export const StringSettings: Panel = (panel) => {
  // The formats come from the open editor's model, not from the tables of settings, so this list
  // is built at each drawing. Placed after the spread, it takes precedence over a format in
  // valueSettings.string. One name serves as stored value and as text in both languages.
  const { format } = useEditor().Model;
  const settings: Settings = {
    ...valueSettings.string,
    format: { kind: 'choice', label: ['格式', 'Format'], choices: format.map(({ name }) => [name, name, name]) },
  };
  return <TypeSettings {...panel} settings={settings} />;
};

export const NumberSettings: Panel = (panel) => <TypeSettings {...panel} settings={valueSettings.number} />;

export const BooleanSettings: Panel = (panel) => <TypeSettings {...panel} settings={valueSettings.boolean} />;

export const ArraySettings: Panel = (panel) => (
  <TypeSettings {...panel} settings={valueSettings.array}>
    <RowSettings {...panel} />
  </TypeSettings>
);

/** Its rows can be a list, whose settings belong to the elements. */
function RowSettings({ data, onChange }: PanelProps): ReactNode {
  // This works only because ArraySettings passes RowSettings as a child into the frame of
  // TypeSettings.
  const known = useKnown();
  // The list settings below must see the path of the elements, not that of the array:
  // ['properties', 'rows'] becomes ['properties', 'rows', 'items']. The memo keeps the context
  // value the same until known changes, so that its readers aren't drawn again for nothing.
  const ofRows = useMemo(() => ({ ...known, path: [...known.path, 'items'] }), [known]);
  const { items } = data;
  // Without elements, or with elements that have no properties, there are no rows to show and
  // nothing is drawn. A change inside the elements is reported as a change of the array's own
  // items key; the arguments of the inner report are dropped, since items is the same object
  // throughout.
  return (
    items?.properties && (
      <KnownAs known={ofRows}>
        <ListSettings data={items} onChange={() => onChange(items, 'items', data)} isInForm />
      </KnownAs>
    )
  );
}

export const ObjectSettings: Panel = (panel) => (
  <PanelFrame>
    <ObjectBaseSettings {...panel} />
  </PanelFrame>
);

/** The root is the page and may be a list screen, the elements of an array are the rows of a list, others are fields. */
export function ObjectBaseSettings(panel: PanelProps): ReactNode {
  // The hook stands before the early return, as hooks must run in the same order at every drawing.
  const { path } = useKnown();
  if (path.length && path.at(-1) !== 'items') return <CommonWidgetSettings {...panel} />;
  const { Buttons } = WidgetPanelMap;
  return (
    <>
      {!path.length && (
        <>
          <Group title={['按钮', 'Buttons']}>{Buttons && <Buttons {...panel} />}</Group>
          <SettingGroup title={['页面', 'Page']} settings={pageSettings} {...onNode(panel)} />
        </>
      )}
      <ListSettings {...panel} isInForm={path.length > 0} />
    </>
  );
}

const LIST_NAME: Settings = {
  listName: {
    kind: 'choice',
    label: ['list选择', 'Kind of list'],
    choices: [
      ['ListItem', '勾选多条', 'Rows are ticked'],
      ['List', '列表', 'List with buttons'],
    ],
  },
};

function ListSettings({ isInForm, ...panel }: PanelProps & { isInForm: boolean }): ReactNode {
  // The default holds only where listName is undefined: a node with a listSchema but no name
  // counts as List, and one with neither has no name at all.
  const { listSchema, listName = listSchema && 'List' } = panel.data;
  // The choices of LIST_NAME have to be keys of WidgetPanelMap. With no matching panel, only the
  // choice of the kind of list is shown below. The record given after onNode replaces the node's
  // own, so that the assumed List is shown as chosen although the node doesn't say it; a change
  // still goes through onNode.
  const List = WidgetPanelMap[String(listName)];
  const further = { ...furtherListSettings, ...(isInForm ? pickedRowSettings : screenListSettings) };
  return (
    <>
      <SettingGroup title={['列表', 'List']} settings={LIST_NAME} {...onNode(panel)} record={{ listName }} />
      {List && (
        <>
          <Group title={['列和按钮', 'Columns and buttons']}>
            <List {...panel} />
          </Group>
          <SettingGroup
            title={['列表的其他设置', 'More of the list']}
            isFolded
            settings={further}
            record={listSchema}
            change={(key, value) => onChangeListSchema(panel, [key], value)}
          />
        </>
      )}
    </>
  );
}
