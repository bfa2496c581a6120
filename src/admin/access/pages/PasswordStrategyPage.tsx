/*
 * Lists the password strategies and lets a user add, edit, delete them or make one the default.
 * Reads and writes go through actions of the passwordSetting model, whose state also supplies the
 * rules for the search box. The form works with rule codes while a stored strategy holds whole
 * rule objects, so the dialog translates on opening and again on saving. The list is asked for
 * again after a deletion or a change of default, and the dialog gets rows.ask for the same
 * purpose.
 */
import { InputNumber, Select } from 'antd';
import { useState } from 'react';
import { type Action, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Field } from '@/components/Fields';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import { StateMark } from '@/components/StateMark';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import type { RequestOptions } from '@/core/request';
import { dispatch, useStore } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn, pagingOf, rowsIn } from '../calls';
import { handleShow } from '../checks';
import '../models/passwordSetting';
import type { PasswordStrategy } from '../PasswordService';
import type { PasswordRule } from '../passwordRules';
import { change, saveRecord } from '../saving';
import type { Saved } from '../types';
import { NeededText, ValidField } from './fields';

/**
 * The conditions are spread into the action itself, beside its type, and the paging travels apart
 * as page. A search box named type or page would therefore clash with these keys.
 */
const read: ReadRows<PasswordStrategy> = (query) =>
  rowsIn(dispatch({ type: 'passwordSetting/getPasswordStrategyList', ...query.conditions, page: pagingOf(query) }));

/**
 * Serves two callers: the look-up of the page, and the edit function, which needs the rules as a
 * value.
 */
const readRules = async () => dataIn(await dispatch({ type: 'passwordSetting/getPasswordRules' }));

/**
 * Both bounds belong to the range: 8 and 50 give "8–50 characters".
 */
const lengthOf = ({ startLength, endLength }: PasswordStrategy) =>
  trStr(`${startLength}~${endLength}位`, `${startLength}–${endLength} characters`);
/**
 * A strategy that has no passwordRules gives an empty text.
 */
const rulesOf = ({ passwordRules = [] }: PasswordStrategy) =>
  passwordRules.map(({ name }) => trStr(name)).join(nameSeparator());
/**
 * Draws nothing for a strategy that isn't the default, so the cell stays empty.
 */
const Default = ({ isDefault }: Pick<PasswordStrategy, 'isDefault'>) =>
  isDefault === '1' ? <StateMark kind="good">{trStr('默认策略', 'Default')}</StateMark> : undefined;

/** What the passwords of an organisation's users have to be like. */
export default function PasswordStrategyPage() {
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  // Holds whole strategies, not ids, because the question before a deletion is asked with the
  // records.
  const [selected, select] = useState<readonly PasswordStrategy[]>([]);
  const rules = useStore(({ passwordSetting }) => passwordSetting.passwordRuleList);
  // The value that the look-up returns isn't used here: the options of the search box come from
  // passwordRuleList in the store.
  useLookUp('rules', readRules);
  const mayDelete = handleShow('passwordStrategy:delete');

  // Serves a single row as well as the selected ones, so the caller passes an array in both cases.
  const remove = async (strategies: readonly PasswordStrategy[]) => {
    const ids = strategies.map(({ id }) => id);
    // Nothing is sent and the selection stays as it was when the question is answered with no.
    if (!(await askToDelete(strategies))) return;
    dataIn(await dispatch({ type: 'passwordSetting/deleteStrategy', payload: ids }));
    message.success(trStr('删除成功', 'Deleted'));
    // The deleted strategies must leave the selection, or the button for several would still offer
    // their ids. Deleting a single row empties the selection too.
    select([]);
    // Back to the first page, since the page that was shown may have no rows left after the
    // deletion.
    await rows.ask({ currentPage: 1 });
  };
  // Sends the whole strategy again with isDefault changed, marked as an edit. The flag comes after
  // the spread, otherwise the old value would win.
  const setDefault = async (strategy: PasswordStrategy) => {
    const isDone = await change({
      question: trStr(`你确定将${strategy.name}设置为默认策略吗?`, `Make ${strategy.name} the default?`),
      write: () => saveStrategy({ ...strategy, isDefault: '1', addOrEdit: 'edit' }),
      done: trStr('操作成功', 'Done'),
    });
    // Without an argument no page or conditions are given, unlike after a deletion, which asks for
    // page 1.
    if (isDone) await rows.ask();
  };
  // Reads the strategy afresh by its id instead of editing the row of the list, together with the
  // rules. Without a row the second entry is undefined, which makes editStrategy open an empty
  // form.
  const edit = async (row?: PasswordStrategy) => {
    const [catalogue = [], strategy] = await Promise.all([
      readRules(),
      row && dispatch({ type: 'passwordSetting/getPasswordStrategy', id: row.id }).then(dataIn<PasswordStrategy>),
    ]);
    editStrategy(strategy, catalogue, rows.ask);
  };
  // The strategy that is the default already isn't offered "Make default".
  const operations = (strategy: PasswordStrategy): Action[] => [
    ...(mayDelete
      ? [
          { text: trStr('编辑', 'Edit'), onClick: () => edit(strategy) },
          { text: trStr('删除', 'Delete'), kind: 'refusal' as const, onClick: () => remove([strategy]) },
        ]
      : []),
    ...(handleShow('passwordStrategy:edit') && strategy.isDefault !== '1'
      ? [{ text: trStr('设为默认', 'Make default'), onClick: () => setDefault(strategy) }]
      : []),
  ];
  // The button for several appears once at least one row is selected; with an empty selection
  // there would be nothing to delete.
  const actions: Action[] = [
    ...(mayDelete && selected.length
      ? [{ text: trStr('批量删除', 'Delete selected'), kind: 'refusal' as const, onClick: () => remove(selected) }]
      : []),
    ...(handleShow('passwordStrategy:add') ? [adding(() => edit())] : []),
  ];
  return (
    <RowsPage
      name={trStr('密码策略', 'Password rules')}
      actions={actions}
      search={
        <SearchBoxes
          boxes={[
            { name: 'name', label: trStr('名称', 'Name') },
            {
              name: 'rules',
              label: trStr('规则', 'Rule'),
              options: rules.map(({ code, name }) => ({ value: code, label: trStr(name) })),
            },
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有符合条件的密码策略', 'Nothing fits the search')}</Nothing>}
      columns={[
        { key: 'name', title: trStr('名称', 'Name'), dataIndex: 'name', isFilling: true },
        { key: 'length', title: trStr('长度', 'Length'), width: 160, render: (_, one) => lengthOf(one) },
        { key: 'isDefault', title: trStr('默认策略', 'Default'), width: 120, render: (_, one) => <Default {...one} /> },
        { key: 'rules', title: trStr('规则', 'Rules'), width: 480, render: (_, one) => rulesOf(one) },
      ]}
      card={(one) => ({
        name: one.name,
        state: <Default {...one} />,
        lines: [{ text: rulesOf(one), value: lengthOf(one) }],
      })}
      operations={operations}
      selected={selected}
      onSelect={mayDelete ? select : undefined}
    />
  );
}

/**
 * The request options in how are passed along inside the action. The change of default gives none,
 * while the dialog hands this function to saveRecord, which does the calling.
 */
const saveStrategy = (strategy: Partial<PasswordStrategy> & Saved, how?: RequestOptions) =>
  dispatch({ type: 'passwordSetting/saveStrategy', strategy, how });

/**
 * What the form holds: the rules as plain codes, which a multiple select can work with, in place
 * of the rule objects.
 */
interface Values extends Omit<PasswordStrategy, 'passwordRules'> {
  rules: string[];
}

/**
 * The order of the initial values matters. A new strategy starts with lengths 8 and 50, one stored
 * with 6 and 20 opens with 6 and 20, and the codes come last, derived from the stored rule
 * objects.
 */
const editStrategy = (
  strategy: PasswordStrategy | undefined,
  catalogue: readonly PasswordRule[],
  onSaved: () => unknown,
): void =>
  openRecord<Values>({
    title: strategy
      ? trStr(`密码策略—${strategy.name}`, `Password rules — ${strategy.name}`)
      : trStr('密码策略', 'Password rules'),
    initial: {
      valid: '1',
      startLength: 8,
      endLength: 50,
      ...strategy,
      rules: strategy?.passwordRules?.map(({ code }) => code) ?? [],
    },
    async save({ rules, ...values }, once) {
      // Turns the chosen codes back into rule objects. The result follows the order of the
      // catalogue, not of the choice: with a catalogue of A, B, C, choosing C and then A gives A,
      // C. A code that the catalogue lacks is dropped.
      const passwordRules = catalogue.filter(({ code }) => rules.includes(code));
      // The new passwordRules stand after the values, so they replace any that came in with the
      // strategy. For a new strategy the id is undefined.
      await saveRecord(once, { ...values, id: strategy?.id as string, passwordRules }, saveStrategy);
      message.success(trStr('保存成功', 'Saved'));
    },
    refusedAt: { [codeConstants.PASSWORD_NAME_EXIST.code]: 'name' },
    fields: (
      <>
        <NeededText name="name" label={['名称', 'Name']} />
        <ValidField />
        <Field
          name="startLength"
          label={trStr('最短长度', 'At least')}
          rules={[{ required: true, message: trStr('请输入长度', 'Please enter the length') }]}
        >
          <InputNumber min={1} max={50} precision={0} />
        </Field>
        <Field
          name="endLength"
          label={trStr('最长长度', 'At most')}
          dependencies={['startLength']}
          rules={[
            { required: true, message: trStr('请输入长度', 'Please enter the length') },
            ({ getFieldValue }) => ({
              // Equal lengths pass: with a least length of 8, 8 is accepted and 7 is refused. An
              // empty box passes here, as the required rule reports it. The field depends on
              // startLength, so raising that one can bring up this error too.
              async validator(_, most?: number) {
                if (most && most < Number(getFieldValue('startLength')))
                  throw new Error(trStr('不能小于最短长度', 'Not less than the least length'));
              },
            }),
          ]}
        >
          <InputNumber min={1} max={50} precision={0} />
        </Field>
        <Field name="rules" label={trStr('规则', 'Rules')} size="full">
          <Select mode="multiple" options={catalogue.map(({ code, name }) => ({ value: code, label: trStr(name) }))} />
        </Field>
      </>
    ),
    onSaved,
  });
