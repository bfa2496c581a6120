/*
 * Shows a dictionary beside the tree of its entries and lets both be edited, extended and switched
 * between valid and invalid. The dialog holds its own copy of the dictionary; after each change it
 * reads that copy again and then tells the page that opened it. Which record the fields and
 * buttons are about depends on the chosen tree node, where the root stands for the dictionary
 * itself. Creating and editing run through two record forms, and the one for dictionaries can also
 * be opened from elsewhere.
 */
import { InputNumber } from 'antd';
import { useState } from 'react';
import { type Action, Actions } from '@/components/Actions';
import { Dialog } from '@/components/Dialog';
import { Field, Fields } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { createOnce } from '@/core/request';
import { dispatch } from '@/core/store';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { DictionaryTree } from '@/lists/SearchTree';
import { dataIn } from '../calls';
import type { Dictionary, DictionaryEntry } from '../dictionary';
import { Validity } from '../Validity';
import styles from './access.module.css';
import { NeededText, ValidField } from './fields';

const read = async (id: string) => dataIn(await dispatch({ type: 'dictionary/getDictById', id })) as Dictionary;

/** Opens a dictionary with the tree of its entries. */
export async function openDictionary(id: string, onChanged: () => unknown): Promise<void> {
  // Read before the dialog opens, so it starts with its entries and needs no loading state. If the
  // reading fails, nothing opens.
  const dictionary = await read(id);
  void openDialog((close) => <DictionaryDialog opened={dictionary} close={() => close()} onChanged={onChanged} />);
}

interface Props {
  opened: Dictionary;
  close: () => void;
  onChanged: () => unknown;
}

function DictionaryDialog({ opened, close, onChanged }: Props) {
  const [dictionary, setDictionary] = useState(opened);
  // An id rather than the entry itself, so the choice outlives a reading. The root has the
  // dictionary's id, and deselecting a node falls back to it.
  const [chosen, choose] = useState(opened.id);
  const { name, code, valid, dictDetails = [] } = dictionary;
  // Undefined while the root is chosen, which is how everything below tells dictionary from entry.
  // It is looked up in the newest data on each drawing, so an edited entry shows its new texts,
  // and one that is gone gives way to the dictionary.
  const entry = flatTree(dictDetails).find(({ id }) => id === chosen);

  // The dialog's own copy comes first; the opener's refresh follows and is waited for.
  const renew = async () => {
    setDictionary(await read(dictionary.id));
    await onChanged();
  };
  const edit = (one: Partial<DictionaryEntry>) => editEntry(dictionary.id, one, renew);
  const turn = async (one: DictionaryEntry) => {
    // Only '0' counts as invalid here. An entry with '0' becomes '1'; one with '1', or with no
    // state at all, becomes '0'.
    const turned = one.valid === '0' ? '1' : '0';
    // The whole entry is sent, and `valid` has to stand after the spread or the old state would
    // win.
    dataIn(await dispatch({ type: 'dictionary/modifyDictDetail', ...one, dictId: dictionary.id, valid: turned }));
    await renew();
  };
  // What is passed to `edit` decides what happens: an entry with its id is changed, a bare
  // `parentId` adds below that entry, and an empty object adds at the top level.
  const actions: Action[] = entry
    ? [
        { text: trStr('编辑', 'Edit'), onClick: () => edit(entry) },
        { text: trStr('新增下级', 'Add below'), kind: 'main', onClick: () => edit({ parentId: entry.id }) },
        {
          text: entry.valid === '0' ? trStr('置有效', 'Make valid') : trStr('置无效', 'Make invalid'),
          onClick: () => turn(entry),
        },
      ]
    : [
        { text: trStr('编辑', 'Edit'), onClick: () => editDictionary(dictionary, renew) },
        { text: trStr('新增字典项', 'Add an entry'), kind: 'main', onClick: () => edit({}) },
      ];
  const shown = entry
    ? [
        [trStr('字典标签', 'Label'), trStr(entry.label)],
        [trStr('字典值', 'Value'), entry.value],
        [trStr('排序', 'Order'), entry.sort],
      ]
    : [
        [trStr('字典名称', 'Dictionary'), trStr(name)],
        [trStr('字典标识', 'Identifier'), code],
      ];
  return (
    <Dialog
      size="form"
      open
      title={trStr(`数据字典—${name}`, `Dictionary — ${trStr(name)}`)}
      onCancel={close}
      footer={<Actions actions={[{ text: trStr('关闭', 'Close'), onClick: close }, ...actions]} />}
    >
      <div className={styles.dictionary}>
        <DictionaryTree
          treeData={[{ id: dictionary.id, label: trStr(name), children: inLanguage(dictDetails) }]}
          onSelect={([id = dictionary.id]) => choose(String(id))}
        />
        <Fields>
          {shown.map(([label, text]) => (
            <Field key={label} label={label} size="full" text={text} />
          ))}
          <Field label={trStr('状态', 'State')} size="full" text={<Validity valid={(entry ?? { valid }).valid} />} />
        </Fields>
      </div>
    </Dialog>
  );
}

/**
 * Makes translated copies for the tree alone. The stored entries keep their labels, and it is
 * those that the edit form gets; otherwise saving in English could write the translation back.
 */
const inLanguage = (entries: readonly DictionaryEntry[]): DictionaryEntry[] =>
  entries.map((entry) => ({ ...entry, label: trStr(entry.label), children: inLanguage(entry.children ?? []) }));

/** What a dictionary is called. Its entries come when it is there. */
export function editDictionary(before: Dictionary | undefined, onSaved: (saved: Dictionary) => unknown): void {
  // Shared by the two callbacks below: `save` fills it and `onSaved` passes it on.
  let saved = before;
  openRecord<Omit<Dictionary, 'id'>>({
    title: before
      ? trStr(`编辑字典—${before.name}`, `Edit — ${trStr(before.name)}`)
      : trStr('新建字典', 'New dictionary'),
    initial: { valid: '1', ...before },
    async save(values, once) {
      // Later spreads win: the form's values replace the old ones, and the id is fixed last. What
      // is returned is this merged record, not the server's reply.
      const modify = async (id: string) => {
        const dictionary = { ...before, ...values, id };
        dataIn(await dispatch({ type: 'dictionary/modifyDict', ...dictionary }));
        return dictionary;
      };
      // An existing dictionary is simply modified. For a new one, `createOnce` gets two ways to
      // write: adding it together with the `once` mark, and modifying a record that has an id
      // already, so that saving again needn't create a second one.
      saved = before
        ? await modify(before.id)
        : await createOnce(
            once,
            values,
            async () => dataIn(await dispatch({ type: 'dictionary/addDict', ...values, once })) as Dictionary,
            ({ id }) => modify(id),
          );
      message.success(before ? trStr('字典修改成功', 'Changed') : trStr('字典新建成功', 'Created'));
    },
    refusedAt: {
      [codeConstants.DICT_CODE_EXIST.code]: 'code',
      [codeConstants.HASCHILD_DICT_DETAIL.code]: 'valid',
    },
    fields: (
      <>
        <NeededText name="name" label={['字典名称', 'Name']} />
        <NeededText name="code" label={['字典标识', 'Identifier']} />
        <ValidField />
      </>
    ),
    // `saved` is still undefined if a new dictionary was never written; the check keeps that from
    // reaching the caller.
    onSaved: () => saved && onSaved(saved),
  });
}

function editEntry(dictId: string, before: Partial<DictionaryEntry>, onSaved: () => unknown): void {
  // The id alone decides between changing and adding, for the title as well as for the request.
  const { id, parentId, label } = before;
  openRecord<Omit<DictionaryEntry, 'id'>>({
    title: id ? trStr(`编辑字典项—${label}`, `Edit — ${trStr(label)}`) : trStr('新增字典项', 'New entry'),
    initial: { valid: '1', ...before },
    async save(values) {
      // The form has no fields for the parent or the dictionary, so both are put back here;
      // without `parentId` an entry would lose its place in the tree. For a new entry at the top
      // level it is undefined.
      const entry = { ...values, parentId, dictId };
      dataIn(
        await (id
          ? dispatch({ type: 'dictionary/modifyDictDetail', ...entry, id })
          : dispatch({ type: 'dictionary/addDictDetail', ...entry })),
      );
      message.success(trStr('保存成功', 'Saved'));
    },
    refusedAt: {
      [codeConstants.DICT_DETAIL_LABEL_EXIST.code]: 'label',
      [codeConstants.DICT_DETAIL_VALUE_EXIST.code]: 'value',
      [codeConstants.HASCHILD_DICT_DETAIL.code]: 'valid',
    },
    fields: (
      <>
        <NeededText name="label" label={['字典标签', 'Label']} />
        <NeededText name="value" label={['字典值', 'Value']} />
        <Field name="sort" label={trStr('排序', 'Order')}>
          <InputNumber min={0} precision={0} />
        </Field>
        <ValidField />
      </>
    ),
    onSaved,
  });
}
