/*
 * Lets an administrator edit a template's settings and schema, preview the result, compare it with
 * the stored record and save it. Settings live in the form and the schema text in a ref; `draft`
 * joins both with the stored record, and preview, differences, download and saving start from
 * that. Saving sends the revision that the page knows. When that is outdated, the newest record is
 * fetched and merged with the user's content, and the differences are shown; nothing is written
 * until the user saves again.
 */
import { Alert, AutoComplete, Form, Input } from 'antd';
import { isEmpty, mapValues, uniq } from 'lodash-es';
import { useRef, useState } from 'react';
import { ParamSelect } from '@/admin/params/ParamSelect';
import { apiAdd, apiGetAll, apiUpdateTemplate, saveTemplateFile } from '@/admin/templates';
import type { DocumentSchema, TemplateContent, TemplateRecord } from '@/admin/templates/types';
import { ComparedCode, isSameText, textOf } from '@/components/editors';
import { Field, Fields } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import { SelectArrow } from '@/components/SelectBox';
import { askToDiscard, message } from '@/core/notices';
import { createOnce, isOutdated } from '@/core/request';
import { useStore } from '@/core/store';
import { englishIfKnown, nameSeparator, trNotEmpty, trSaveSuccess, trStr } from '@/core/utilsI18n';
import { Editor } from './Editor';
import { takeOver } from './merging';
import { PreviewFrame } from './PreviewFrame';

export interface TemplateStart extends Partial<TemplateContent> {
  uniqueCode?: string;
}

interface Props {
  /** The stored template; without one the page makes a new one. */
  template?: TemplateRecord;
  /** What a new one begins with. */
  start?: TemplateStart;
  onBack: () => void;
}

type Tab = 'design' | 'preview' | 'difference';

/** A form that users can save as soon as it has fields. */
const EMPTY: DocumentSchema = {
  type: 'object',
  title: '',
  properties: {},
  buttons: [
    { btnName: '保存', enName: 'Save', type: 'primary', onClick: 'saveHandler', showExpression: '!props.readonlyPage' },
  ],
};

/** A new list shows all its fields until somebody chooses its columns. */
function withColumns(schema: DocumentSchema): DocumentSchema {
  const { properties, listSchema } = schema;
  // The same object comes back when there is no list or its columns are chosen. Otherwise
  // properties `a` and `b` give the columns `{ a: {}, b: {} }`.
  if (!listSchema || !isEmpty(listSchema.displayColumns)) return schema;
  return { ...schema, listSchema: { ...listSchema, displayColumns: mapValues(properties, () => ({})) } };
}

/** Where administrators edit one template, see what users will see, and what differs from the stored one. */
export function TemplatePage({ template, start, onBack }: Props) {
  const [form] = Form.useForm<TemplateStart>();
  // Starts as the prop, but moves on with each save or merge, so the next save carries the latest
  // known revision.
  const [stored, setStored] = useState(template);
  const [tab, setTab] = useState<Tab>('design');
  /** The schema that the editor begins with, and takes over when it becomes another one. */
  const [given, setGiven] = useState(() => JSON.stringify(template?.content.schema ?? start?.schema ?? EMPTY));
  // The latest text from the editor. It is kept apart from `given`, because a new `given` makes
  // the editor take over that text.
  const schema = useRef(given);
  const [fault, setFault] = useState<string>();
  const [isTouched, touch] = useState(false);
  // Counts edits, so that `save` can tell whether the user went on while the request was running.
  const edits = useRef(0);
  const [notice, setNotice] = useState<string>();
  // One object for as long as the page is mounted, so repeated attempts to create the template
  // hand over the same one.
  const [once] = useState({});

  const noteEdit = () => {
    edits.current += 1;
    touch(true);
  };
  // The comparison must come before the ref is overwritten. Until the first edit `isSameText`
  // decides, so that the editor's own first report needn't mark the page as changed; after that,
  // every different text counts.
  const takeSchema = (text: string) => {
    // The editor reports what it was given, too.
    const isChange = isTouched ? text !== schema.current : !isSameText(text, schema.current);
    schema.current = text;
    if (isChange) noteEdit();
  };
  // Throws when the schema text can't be parsed, which is why preview and differences are drawn
  // only without a fault.
  const draft = (): TemplateRecord => {
    const { uniqueCode = '', ...fields } = form.getFieldsValue();
    const edited = JSON.parse(schema.current) as TemplateContent['schema'];
    // Form values win over stored ones, and the edited schema over both. The test is on the prop
    // `template`, not on `stored`: a page that began with a new template goes on filling in
    // columns after its first save.
    const content = { ...stored?.content, ...fields, schema: template ? edited : withColumns(edited) };
    return { id: '', ...stored, uniqueCode, content };
  };

  const save = async () => {
    if (fault) throw new Error(fault);
    // A failed validation becomes `undefined` and ends the save without an error. The design tab
    // opens, since the fields with their messages are there.
    if (!(await form.validateFields().catch(() => undefined))) {
      setTab('design');
      return;
    }
    // Taken together with the draft, before the request: later edits aren't part of what is sent.
    const before = edits.current;
    const { uniqueCode, content } = draft();
    const change = ({ id, revision }: TemplateRecord) => apiUpdateTemplate(content, id, revision);
    try {
      const saved = stored
        ? await change(stored)
        : await createOnce(once, content, () => apiAdd({ ...content, uniqueCode }, once), change);
      // Id and revision for the next save come from the answer, the content from what was sent.
      setStored({ ...saved, content });
    } catch (error) {
      // Only an outdated revision of a stored template leads to a merge; other errors go on to the
      // caller.
      if (!stored || !isOutdated(error)) throw error;
      await mergeWithNewest(stored, content);
      return;
    }
    // If the count was 3 at the start and is 4 now, the page stays unsaved and the editor keeps
    // its newer text. If it is unchanged, the editor takes over the saved schema, including
    // columns that `withColumns` added.
    if (before === edits.current) {
      schema.current = JSON.stringify(content.schema);
      setGiven(schema.current);
      touch(false);
    }
    setNotice(undefined);
    message.success(trSaveSuccess());
  };

  /** Somebody else was faster: the user sees both changes together before anything is written. */
  const mergeWithNewest = async (known: TemplateRecord, mine: TemplateContent) => {
    // The id must match as well: a template that was deleted and made again under the same code
    // counts as deleted.
    const newest = (await apiGetAll({ uniqueCode: known.uniqueCode })).find(({ id }) => id === known.id);
    if (!newest) throw new Error(trStr('模板已被他人删除', 'Somebody else has deleted the template'));
    // `known` is the common ancestor of both versions, so this must run before `stored` is
    // replaced.
    const { content, disputed } = takeOver(known.content, mine, newest.content);
    // From here on the newest revision is the base, both for the next save and for the comparison.
    setStored(newest);
    form.setFieldsValue(content);
    schema.current = JSON.stringify(content.schema);
    setGiven(schema.current);
    setNotice(noticeOf(disputed));
    setTab('difference');
  };

  const leave = async () => {
    if (!isTouched || (await askToDiscard())) onBack();
  };

  const tabs: { key: Tab; text: string }[] = [
    { key: 'design', text: trStr('设计', 'Design') },
    { key: 'preview', text: trStr('预览', 'Preview') },
    { key: 'difference', text: trStr('差异', 'Differences') },
  ];
  // The design part is hidden on the other tabs rather than removed: `getFieldsValue` returns only
  // fields that are mounted, and the editor would lose its state.
  return (
    <Page
      name={stored ? englishIfKnown(stored.content.title || stored.uniqueCode) : trStr('新增模板', 'New template')}
      facts={
        stored && [
          [trStr('模板编码', 'Code'), stored.uniqueCode],
          [trStr('修改时间', 'Changed'), stored.alteredTime],
        ]
      }
      parts={<PageTabs tabs={tabs} open={tab} onOpen={(key) => setTab(key as Tab)} />}
      foot={
        <Foot
          actions={[
            { text: trStr('返回', 'Back'), onClick: leave },
            { text: trStr('下载', 'Download'), onClick: () => saveTemplateFile(draft()) },
            { text: trStr('保存', 'Save'), kind: 'main', onClick: save },
          ]}
        />
      }
    >
      <div hidden={tab !== 'design'} data-unsaved={isTouched || undefined}>
        <Section>
          <TemplateFields
            form={form}
            initial={{ ...start, ...stored, ...stored?.content }}
            onChange={noteEdit}
            isNew={!stored}
          />
        </Section>
        <Editor data={given} onChange={takeSchema} onFault={setFault} schemaCode={stored?.uniqueCode} />
      </div>
      {tab !== 'design' && fault && <Alert type="error" banner title={fault} />}
      {tab === 'preview' && !fault && <PreviewFrame template={draft()} />}
      {tab === 'difference' && notice && <Alert type="warning" banner title={notice} />}
      {tab === 'difference' && !fault && <Differences stored={stored} draft={draft()} />}
    </Page>
  );
}

interface FieldsProps {
  form: ReturnType<typeof Form.useForm<TemplateStart>>[0];
  initial: TemplateStart;
  isNew: boolean;
  onChange: () => void;
}

function TemplateFields({ form, initial, isNew, onChange }: FieldsProps) {
  const templates = useStore(({ sysTemplate }) => sysTemplate.templatesDb);
  // Suggestions from the templates in the store, without gaps or repetitions: `b`, nothing, `a`,
  // `b` become `a`, `b`.
  const known = (name: 'serviceName' | 'collectionName') =>
    uniq(templates.map(({ content }) => content[name]))
      .flatMap((value) => (value ? [{ value }] : []))
      .toSorted((one, other) => (one.value < other.value ? -1 : 1));
  const text = { code: trStr('模板编码', 'Code'), title: trStr('模板名称', 'Title') };
  const taken = {
    validator: async (_: unknown, code: string) => {
      // A stored template would find its own code in the list, so only new ones are checked.
      if (!isNew || !templates.some(({ uniqueCode }) => uniqueCode === code)) return;
      throw new Error(trStr('模板编码已存在', 'The code is taken'));
    },
  };
  // With `whitespace`, a value of nothing but blanks is refused too.
  const needed = (label: string) => ({ required: true, whitespace: true, message: trNotEmpty(label, label) });
  return (
    <Form form={form} initialValues={initial} onValuesChange={onChange}>
      <Fields>
        <Field name="title" label={text.title} rules={[needed(text.title)]}>
          <Input maxLength={100} />
        </Field>
        <Field name="uniqueCode" label={text.code} rules={[needed(text.code), taken]}>
          <Input maxLength={100} disabled={!isNew} />
        </Field>
        <Field name="category" label={trStr('模板类别', 'Category')}>
          <ParamSelect paramCode="SchemaCategory" suffix={<SelectArrow />} />
        </Field>
        <Field name="serviceName" label={trStr('服务', 'Service')}>
          <AutoComplete options={known('serviceName')} />
        </Field>
        <Field name="collectionName" label={trStr('集合', 'Collection')}>
          <AutoComplete options={known('collectionName')} showSearch={{ filterOption: true }} />
        </Field>
      </Fields>
    </Form>
  );
}

function Differences({ stored, draft }: { stored?: TemplateRecord; draft: TemplateRecord }) {
  if (!stored) return <Nothing>{trStr('模板尚未保存', 'The template has not been saved yet')}</Nothing>;
  // Only the contents are compared; a different revision or time alone is no difference.
  const [before, after] = [textOf(stored.content), textOf(draft.content)];
  if (before === after) return <Nothing>{trStr('没有差异', 'There are no differences')}</Nothing>;
  return (
    <ComparedCode
      before={before}
      after={after}
      titles={[trStr('已保存的版本', 'Stored version'), trStr('当前内容', 'On this page')]}
    />
  );
}

/** What stands beside the schema; fields are called by their keys. */
const labels = (): Record<string, string> => ({
  title: trStr('模板名称', 'Title'),
  category: trStr('模板类别', 'Category'),
  serviceName: trStr('服务', 'Service'),
  collectionName: trStr('集合', 'Collection'),
});

function noticeOf(disputed: readonly string[]): string {
  // A disputed `title` appears under its label, a schema field under its key. Without disputes
  // `names` is empty, and the second sentence is left out.
  const names = disputed.map((name) => labels()[name] ?? name).join(nameSeparator());
  return [
    trStr(
      '他人已修改此模板，其修改已并入本页。请核对差异后再次保存。',
      'Somebody else has changed this template. Their changes are on this page now: check the differences and save again.',
    ),
    names && trStr(`双方都修改了：${names}，保存后以您的为准。`, `You have both changed ${names}: saving keeps yours.`),
  ].join(' ');
}
