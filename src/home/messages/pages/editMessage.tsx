/*
 * Opens the dialog in which staff write or change a message, and saves it under one of two flags.
 * The form's values reach saving, which reserves an id for a new message or merges the changes
 * into the existing record, then sends the whole to saveContent. A refused reply makes dataOf
 * throw, so no success notice appears. The boxes for choices and directories fetch their own
 * entries and show a look-up failure in place of the control.
 */
import { Input, Select, TreeSelect } from 'antd';
import { useState } from 'react';
import { Field } from '@/components/Fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { onDemand } from '@/components/onDemand';
import { openRecord } from '@/components/RecordDialog';
import { message as notice } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { dataOf, getChildrens, getParamByType, getTreeRoot, queryMessageId, saveContent } from '../service';
import type { DirectoryNode, MessageRecord } from '../types';

/**
 * Loaded on demand, so the editor library is fetched only when a form needs it.
 */
const RichText = onDemand(() => import('./RichText'), 'RichText');

interface Written extends Partial<MessageRecord> {
  /**
   * Lives in the form only: saving takes it out and sends its value as scope and its label as the
   * directory name of an existing record.
   */
  directory?: { value: string; label?: string };
}

/**
 * Each key is a field of the message and, behind "message.", the parameter type that lists its
 * choices: messagetop asks for "message.messagetop". The pairs are translated when the form is
 * drawn.
 */
const CHOICES: Record<string, readonly [string, string]> = {
  messagetop: ['置顶', 'On top'],
  messagehot: ['热门', 'Popular'],
  messagerecommendatory: ['推荐', 'Recommended'],
};

/** Writes a message: as a draft, or published at once. */
export function editMessage(record: MessageRecord | undefined, onSaved: () => unknown): void {
  // One id for all tries, so that a lost answer makes no second message.
  let newId: string | undefined;
  // Both buttons get a function from here, and both share newId: a draft that failed and a publish
  // tried after it use the same id.
  const saving =
    (buttonFlag: 'submit' | 'save') =>
    async ({ directory, ...written }: Written) => {
      const scope = directory?.value ?? '';
      // Asked for at the first save, not at opening. If the request throws, newId stays undefined
      // and the next try asks again.
      if (!record) newId ??= dataOf(await queryMessageId());
      // Order matters: the written fields override the record's, and fields that the form doesn't
      // show survive from the record.
      const messageContent = record
        ? {
            ...record,
            ...written,
            directoryId: scope,
            scope,
            parameters: { ...record.parameters, directoryName: directory?.label },
          }
        : { ...written, id: newId, directoryId: '', scope };
      // The outer id is '' for a new message; its reserved id travels inside messageContent.
      dataOf(await saveContent({ buttonFlag, id: record?.id ?? '', messageContent, messageFlag: 'false' }));
      notice.success(
        buttonFlag === 'submit' ? trStr('消息发送成功', 'Published') : trStr('消息存草稿成功', 'Kept as a draft'),
      );
    };
  // Tests for presence only. The title has its own rule with whitespace, which also refuses a
  // title of blanks.
  const needed = (text: string) => [{ required: true, message: text }];
  // The '0' defaults stand before the record, so its own flags win. An empty directoryId leaves
  // the directory unset, and the required rule then asks for one.
  openRecord<Written>({
    title: trStr('消息信息', 'Message'),
    initial: {
      messagetop: '0',
      messagehot: '0',
      messagerecommendatory: '0',
      ...record,
      directory: record?.directoryId
        ? { value: record.directoryId, label: trStr(record.parameters?.directoryName) }
        : undefined,
    },
    alsoSave: { text: trStr('存草稿', 'Keep as a draft'), save: saving('save') },
    saveText: trStr('发布', 'Publish'),
    save: saving('submit'),
    onSaved,
    fields: (
      <>
        <Field
          name="title"
          label={trStr('标题', 'Title')}
          size="wide"
          rules={[{ required: true, whitespace: true, message: trStr('请输入标题', 'Please enter the title') }]}
        >
          <Input maxLength={100} />
        </Field>
        <Field
          name="directory"
          label={trStr('所在目录', 'Directory')}
          rules={needed(trStr('请选择消息目录', 'Please choose the directory'))}
        >
          <DirectoryBox />
        </Field>
        <Field name="subTitle" label={trStr('英文标题', 'English title')} size="wide">
          <Input maxLength={200} />
        </Field>
        {Object.entries(CHOICES).map(([name, label]) => (
          <Field key={name} name={name} label={trStr(...label)}>
            <ChoiceBox of={`message.${name}`} />
          </Field>
        ))}
        <Field
          name="content"
          label={trStr('正文', 'Text')}
          size="full"
          rules={needed(trStr('请输入正文', 'Please enter the text'))}
        >
          <RichText />
        </Field>
        <Field name="description" label={trStr('英文正文', 'English text')} size="full">
          <RichText />
        </Field>
      </>
    ),
  });
}

/**
 * All optional, since the form's JSX passes none of them itself.
 */
interface BoxProps<T> {
  id?: string;
  value?: T;
  onChange?: (value: T) => void;
}

function ChoiceBox({ of, ...box }: BoxProps<string> & { of: string }) {
  const { value, ...lookUp } = useLookUp(of, () => getParamByType({ paramType: of }));
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  const options = value?.data?.map(({ code, name }) => ({ value: code, label: trStr(name) }));
  // The value is held back until the options are there; otherwise the box would show the bare
  // code, such as "0", for a moment.
  return <Select {...box} value={options && box.value} loading={lookUp.isLoading} options={options} />;
}

/**
 * A flat entry for the tree's simple mode, linked to its parent by pId: a root has '', which must
 * equal rootPId, and an entry under "a" has "a".
 */
interface Branch {
  id: string;
  pId: string;
  value: string;
  title: string;
  isLeaf?: boolean;
}

const branchesOf = (nodes: readonly DirectoryNode[] | undefined, pId = ''): Branch[] =>
  (nodes ?? []).map(({ id = '', name, leaf }) => ({ id, pId, value: id, title: trStr(name) ?? '', isLeaf: leaf }));

/** The directories of the message centre; lower ones are asked for when somebody opens the one above. */
function DirectoryBox(box: BoxProps<Written['directory']>) {
  const [lower, addLower] = useState<readonly Branch[]>([]);
  // dataOf throws on a refusal, so that it counts as a failed look-up and not as an empty tree.
  const { value, ...lookUp } = useLookUp('root', async () =>
    branchesOf(dataOf(await getTreeRoot({ conditions: 'publish', rootConditions: null }))),
  );
  if (lookUp.hasFailed) return <LookUpFailure {...lookUp} />;
  // labelInValue makes the value a pair of value and label, the shape that Written.directory and
  // saving expect.
  return (
    <TreeSelect
      {...box}
      labelInValue
      treeDataSimpleMode={{ rootPId: '' }}
      showSearch
      treeNodeFilterProp="title"
      loading={lookUp.isLoading}
      treeData={[...(value ?? []), ...lower]}
      loadData={async ({ value: parentId }) => {
        const children = branchesOf(dataOf(await getChildrens({ parentId: String(parentId) })), String(parentId));
        // Adds to the latest list, so two branches that load at the same time don't overwrite each
        // other.
        addLower((before) => [...before, ...children]);
      }}
    />
  );
}
