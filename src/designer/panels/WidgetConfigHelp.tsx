/** Shows how the stored templates have set things up, and what each widget can be told. */

import { CopyOutlined } from '@ant-design/icons';
import { Button, Input, Select, Tag } from 'antd';
import { type ReactNode, useContext, useDeferredValue, useMemo, useState } from 'react';
import { apiGetAll, type TemplateRecord } from '@/admin/templates';
import { clearable } from '@/components/clearable';
import { Field, Fields } from '@/components/Fields';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { InnerTable } from '@/components/table/InnerTable';
import { message } from '@/core/notices';
import { settings } from '@/core/settings';
import type { Setting } from '@/engine/settings';
import { loadVocabulary, type Vocabulary } from '@/engine/vocabulary';
import { StoredTemplates } from '../editor/references';
import { inLang } from '../editor/schemaEditorUtils';
import { asMember, fragmentsOf, keysOf, widgetNamesIn } from './examples';
import styles from './panels.module.css';
import { said } from './said';

/**
 * What stands before the first '-' is the key that is searched for, the rest is for the reader:
 * 'isMust-是否必做' looks for isMust. A key added here must therefore have no '-' in it.
 */
const COMMON_KEYS = [
  'beforeCreate',
  'beforeSave',
  'buttons-按钮',
  'defaultValue-默认值',
  'disabled-禁用',
  'isMust-是否必做',
  'linkCalc-联动',
  'precision-精度',
  'rules-规则校验',
  'showExpression-是否展示',
];

/**
 * Uses the templates that the context already holds and fetches them only where there are none.
 * Until both answers are there, or when one fails, Unanswered stands in place of the page.
 */
export function WidgetConfigHelp({ hideTitle }: { hideTitle?: boolean }): ReactNode {
  const stored = useContext(StoredTemplates);
  // The order of the two promises is the order in which they are read below: value[0] is the
  // vocabulary, value[1] the templates.
  const { value, ...lookUp } = useLookUp('help', () => Promise.all([loadVocabulary(), stored ?? apiGetAll()]));
  if (!value) return <Unanswered {...lookUp} />;
  return (
    <>
      {!hideTitle && <h2>{inLang('配置参考', 'Reference')}</h2>}
      <Introduction />
      <Help vocabulary={value[0]} templates={value[1]} />
    </>
  );
}

/**
 * The links depend on the settings of the installation: one without an address isn't drawn.
 */
function Introduction(): ReactNode {
  const [isOpen, open] = useState(false);
  const { designerGuide, designerQuestions } = settings;
  return (
    <Section>
      <div className={styles.tags}>
        <Button type="link" aria-expanded={isOpen} onClick={() => open(!isOpen)}>
          {inLang('页面介绍', 'About this page')}
        </Button>
        {designerGuide && (
          <Button type="link" href={designerGuide} target="_blank">
            {inLang('表单设计器介绍', 'Guide to the designer')}
          </Button>
        )}
        {designerQuestions && (
          <Button type="link" href={designerQuestions} target="_blank">
            {inLang('常见问题', 'Open questions')}
          </Button>
        )}
      </div>
      {isOpen && (
        <p>
          {inLang(
            '在这里查找其他模板是怎样配置的：输入或选择配置项，复制合适的示例，粘贴到“JSON”页签中。选择组件可查看它的全部配置项。',
            'Find here how other templates are set up: type or choose a setting, copy an example and paste it into the tab "JSON". Choose a widget to see all that it can be told.',
          )}
        </p>
      )}
    </Section>
  );
}

interface Props {
  vocabulary: Vocabulary;
  templates: readonly TemplateRecord[];
}

/**
 * Holds the wanted key for both halves: Examples edits and searches it, and a click on a key in
 * Widgets sets it, which brings up its examples above.
 */
function Help({ vocabulary, templates }: Props): ReactNode {
  // Everything below searches this one JSON text rather than the objects. It is long, so it is
  // made again only when the templates are others.
  const text = useMemo(() => JSON.stringify(templates), [templates]);
  const [key, setKey] = useState('');
  return (
    <>
      <Examples text={text} wanted={key} want={setKey} />
      <Widgets text={text} vocabulary={vocabulary} want={setKey} />
    </>
  );
}

/** More of them than anybody reads would only take their time to be drawn. */
const SHOWN = 100;

interface ExamplesProps {
  text: string;
  /**
   * Owned by Help, as Widgets sets it too; the filter, by contrast, belongs to Examples alone.
   */
  wanted: string;
  want: (key: string) => void;
}

/**
 * Works in two steps: the key picks fragments out of the text, which is slow, and the filter then
 * narrows those already found, which is quick enough for each letter.
 */
function Examples({ text, wanted, want }: ExamplesProps): ReactNode {
  const [filter, setFilter] = useState('');
  // The text of all templates is long: typing goes on while it is searched.
  const key = useDeferredValue(wanted.trim());
  // An empty key is not searched for. Typing in the filter changes neither dependency, so the long
  // text isn't gone through again.
  const found = useMemo(() => (key ? fragmentsOf(key, text) : []), [key, text]);
  // Case and outer blanks don't matter: ' MUST ' keeps a fragment with isMust. An empty filter is
  // contained in every fragment and so keeps them all.
  const shown = found.filter((one) => one.toLowerCase().includes(filter.trim().toLowerCase()));
  // A filter typed for the former key could hide all examples of the new one, so it is emptied
  // along with the change.
  const look = (key: string) => {
    want(key);
    setFilter('');
  };
  return (
    <Section title={inLang('示例', 'Examples')}>
      <Fields>
        <Field label={inLang('常用配置', 'Often used')}>
          <Select
            aria-label={inLang('常用配置', 'Often used')}
            value={COMMON_KEYS.find((one) => one.split('-')[0] === wanted)}
            options={COMMON_KEYS.map((value) => ({ value }))}
            onChange={(chosen: string | undefined) => look(chosen?.split('-')[0] ?? '')}
            {...clearable}
          />
        </Field>
        <Field label={inLang('配置项', 'Setting')}>
          <Input
            aria-label={inLang('配置项', 'Setting')}
            value={wanted}
            allowClear
            onChange={({ target }) => look(target.value)}
          />
        </Field>
        <Field label={inLang('过滤', 'Narrowed by')}>
          <Input
            aria-label={inLang('过滤', 'Narrowed by')}
            value={filter}
            allowClear
            onChange={({ target }) => setFilter(target.value)}
          />
        </Field>
      </Fields>
      {key && !shown.length && <Nothing isInside>{inLang('没有找到示例', 'No example found')}</Nothing>}
      <ul className={styles.examples}>
        {shown.slice(0, SHOWN).map((fragment) => (
          <li key={fragment}>
            <code>{fragment}</code>
            <Button
              type="text"
              icon={<CopyOutlined />}
              aria-label={`${inLang('复制', 'Copy')} ${fragment.slice(0, 60)}`}
              onClick={() => copy(fragment)}
            />
          </li>
        ))}
      </ul>
      {shown.length > SHOWN && <p>{inLang(`共 ${shown.length} 个，请过滤`, `${shown.length} in all: narrow them`)}</p>}
    </Section>
  );
}

/** Installations without HTTPS have no other way to the clipboard. */
function copy(fragment: string): void {
  // A fragment that asMember can't turn into a member gives undefined; then nothing is copied and
  // nothing is said.
  const text = asMember(fragment);
  if (text === undefined) return;
  // The copy command takes what is selected in the document, so the text needs an element of its
  // own for a moment.
  const area = document.createElement('textarea');
  area.value = text;
  area.className = styles.copied ?? '';
  // Inside of a dialog, which keeps the focus to itself.
  (document.activeElement?.parentElement ?? document.body).append(area);
  // Works only after the area has been put into the document, since a detached one can't take the
  // selection.
  area.select();
  // Runs at once, so the area can be removed on the next line. It gives false when the browser
  // refuses, and then no success is announced.
  const isDone = document.execCommand('copy');
  area.remove();
  if (isDone) message.success(inLang('已复制到粘贴板', 'Copied'));
}

interface WidgetsProps extends Pick<Props, 'vocabulary'>, Pick<ExamplesProps, 'text' | 'want'> {}

/**
 * Shows a widget from two sides: the keys that stored templates use with it, and the settings that
 * it declares. Either can be missing for a given name.
 */
function Widgets({ text, vocabulary, want }: WidgetsProps): ReactNode {
  const [name, choose] = useState<string>();
  const wiki = useMemo(() => widgetWikiList(vocabulary), [vocabulary]);
  // Names found in templates come first, then the declared ones; the Set drops those that are in
  // both. A name that no widget declares can still be chosen and is listed as it stands.
  const names = useMemo(() => [...new Set([...widgetNamesIn(text), ...wiki.map((entry) => entry.name)])], [text, wiki]);
  // Clearing the choice makes the name undefined, which empties this list and hides the table
  // below.
  const used = useMemo(() => (name ? keysOf(name, text) : []), [name, text]);
  // Undefined for a name that only templates know; its used keys are shown without a table.
  const entry = wiki.find((one) => one.name === name);
  return (
    <Section title={inLang('组件', 'Widgets')}>
      <Fields>
        <Field label={inLang('组件', 'Widget')}>
          <Select
            aria-label={inLang('组件', 'Widget')}
            value={name}
            options={names.map((value) => ({ value, label: wiki.find((one) => one.name === value)?.text ?? value }))}
            showSearch={{ optionFilterProp: 'label' }}
            popupMatchSelectWidth={false}
            onChange={choose}
            {...clearable}
          />
        </Field>
        {used.length > 0 && (
          <Field label={inLang('模板中用到的', 'Used by templates')} size="wide">
            <div className={styles.tags}>
              {used.map((key) => (
                <Tag key={key}>
                  <button type="button" className={styles.fold} onClick={() => want(key)}>
                    {key}
                  </button>
                </Tag>
              ))}
            </div>
          </Field>
        )}
      </Fields>
      {entry && <SettingsTable settings={entry.settings} />}
    </Section>
  );
}

interface WikiEntry {
  name: string;
  text: string;
  /**
   * Each setting carries its key along, because the table takes it as the key of the row and shows
   * it in the first column.
   */
  settings: readonly (Setting & { key: string })[];
}

/** What each widget can be told, by its own declarations. */
export const widgetWikiList = ({ widgets }: Vocabulary): WikiEntry[] =>
  [...widgets].map(([name, { title, settings }]) => ({
    name,
    text: title ? `${said(title)} ${name}` : name,
    settings: Object.entries(settings).map(([key, setting]) => ({ key, ...setting })),
  }));

/**
 * A default of false or 0 is shown as such; only a missing one leaves its cell empty. A widget
 * without settings gets a sentence instead of an empty table.
 */
const SettingsTable = ({ settings }: Pick<WikiEntry, 'settings'>): ReactNode =>
  settings.length ? (
    <InnerTable
      rowKey="key"
      scroll={{ x: 'max-content' }}
      dataSource={settings}
      columns={[
        { key: 'key', title: inLang('配置项', 'Setting'), dataIndex: 'key' },
        { key: 'label', title: inLang('含义', 'Meaning'), render: (_, { label }) => said(label) },
        {
          key: 'values',
          title: inLang('可选值', 'Values'),
          // The first entry of a choice is the stored value, the others are its words: ['x', '甲',
          // 'A'] is shown as x with one of its words in brackets. Settings without choices leave
          // the cell empty.
          render: (_, { choices = [] }) =>
            choices.map(([value, ...words]) => `${value} (${said(words)})`).join(inLang('、', ', ')),
        },
        { key: 'default', title: inLang('默认', 'Default'), render: (_, one) => String(one.default ?? '') },
      ]}
    />
  ) : (
    <Nothing isInside>{inLang('没有自己的配置项', 'It has no settings of its own')}</Nothing>
  );
