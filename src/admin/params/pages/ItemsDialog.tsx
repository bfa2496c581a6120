/*
 * Shows the items of one code table as a tree and lets those with the right to edit add, change,
 * switch and delete them. The items are read through the store, nested into rows by rowOf and
 * handed to useRows. Each change goes through the functions of ../items and is followed by
 * rows.ask, which reads the tree again; editItem gets it as onSaved. The column helper cut serves
 * other pages as well.
 */
import { Input, Select } from 'antd';
import { useCallback } from 'react';
import { type Action, Actions, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Dialog } from '@/components/Dialog';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { StateMark } from '@/components/StateMark';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { handleShow } from '../../access/checks';
import { addItem, addOnce, changeItem, removeItem } from '../items';
import { UNREAD } from '../paramUtil';
import type { ParameterItem, ParameterType, ParamItem } from '../types';

/** Long texts end with their column. */
export const cut = (maxWidth?: number) => ({
  // Without maxWidth, as for a column that fills the room left, the cell sets no limit of its own
  // and just hides what overflows it.
  onCell: () => ({ style: { overflow: 'hidden', textOverflow: 'ellipsis', maxWidth } }),
});

interface Row {
  id: string;
  item: ParamItem;
  /** The label with those of the items above: on a phone the rows are no tree. */
  path: string;
  /** Left out where there are none, or the row could be opened. */
  children?: Row[];
}

/**
 * Recursive: each level hands its path down. An item titled B below A gets the path 'A / B', and
 * one titled C below B gets 'A / B / C'; a top item has just its title.
 */
function rowOf(item: ParamItem, above?: string): Row {
  const path = above ? `${above} / ${item.title}` : item.title;
  const children = item.children.length ? item.children.map((one) => rowOf(one, path)) : undefined;
  return { id: item.id, item, path, children };
}

/**
 * Two spellings count as valid, '有效' and '1'; anything else, an absent state included, counts as
 * not valid.
 */
const isValid = ({ state }: ParamItem) => state === '有效' || state === '1';

const State = ({ item }: { item: ParamItem }) =>
  isValid(item) ? (
    <StateMark kind="good">{trStr('有效', 'Valid')}</StateMark>
  ) : (
    <StateMark kind="over">{trStr('无效', 'Not valid')}</StateMark>
  );

interface Props {
  type: ParameterType;
  close: () => void;
}

/** The items of a code table as a tree. */
export function ItemsDialog({ type, close }: Props) {
  // Stays the same function until typeName changes, so useRows isn't handed a new reader on every
  // render.
  const read = useCallback<ReadRows<Row>>(async () => {
    // Through the store, so that the selects of all open screens follow.
    const items = await dispatch({ type: 'params/getParamItems', paramCode: type.typeName });
    // A failed read has to end as an error; otherwise it could pass for a table without items.
    if (items === UNREAD) throw new Error(trStr('参数项读取失败', 'The items could not be read'));
    // An item whose parentId is in this set is left out of the roots, as rowOf reaches it through
    // its parent's children. With the ids '1' and '2' and the parentIds '0' and '1', just item '1'
    // becomes a root.
    const ids = new Set(items.map(({ id }) => id));
    // An item whose parent is gone stands on top, where it can be mended.
    const roots = items.filter(({ parentId }) => !ids.has(parentId)).map((item) => rowOf(item));
    // The count is of top rows, and so is the page size below; the items under them come along
    // within children.
    return { dataArray: roots, count: roots.length };
  }, [type.typeName]);
  const rows = useRows(read, { conditions: {}, pageSize: 1000 });

  const mayEdit = handleShow('param:edit');
  const edit = (item: Partial<ParamItem>) => editItem(type, item, rows.ask);
  // Sends just the new state along with the two ids. An item with state '1' becomes '无效', and on
  // the next turn '有效', not '1' again.
  const turn = async (item: ParamItem) => {
    await changeItem({ id: item.id, paramId: type.id, state: isValid(item) ? '无效' : '有效' });
    // The item is still the row from before the change, so one that tests as valid here has just
    // been made invalid.
    message.success(
      isValid(item)
        ? trStr(`${item.title} 置无效成功`, `${item.title} is invalid now`)
        : trStr(`${item.title} 置有效成功`, `${item.title} is valid now`),
    );
    await rows.ask();
  };
  const remove = async (item: ParamItem) => {
    const question = item.children.length
      ? trStr('确认删除吗？下级参数项也会一并删除。', 'Delete it? The items below it go with it.')
      : trStr('确认删除吗？', 'Delete it?');
    // The deletion runs inside askToDelete, which gets it as a callback; without a true result
    // there is neither a message nor a new read.
    const isDone = await askToDelete([{ name: item.title, number: item.name }], question, () =>
      removeItem({ id: item.id, paramId: type.id }),
    );
    if (!isDone) return;
    message.success(trStr('删除成功', 'Deleted'));
    await rows.ask();
  };
  const operations = ({ item }: Row): Action[] => [
    { text: trStr('编辑', 'Edit'), onClick: () => edit(item) },
    { text: trStr('新增下级', 'Add below'), onClick: () => edit({ parentId: item.id }) },
    {
      text: isValid(item) ? trStr('置无效', 'Make invalid') : trStr('置有效', 'Make valid'),
      onClick: () => turn(item),
    },
    { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(item) },
  ];
  // '0' is the parentId of the top level, the same that editItem falls back on.
  const add = adding(() => edit({ parentId: '0' }));
  return (
    <Dialog
      size="full"
      open
      title={trStr(`参数项维护—${type.name}`, `Items — ${type.name}`)}
      onCancel={close}
      footer={<Actions actions={[{ text: trStr('关闭', 'Close'), onClick: close }, ...(mayEdit ? [add] : [])]} />}
    >
      <RowsView<Row>
        rows={rows}
        nothing={<Nothing>{trStr('还没有参数项', 'There are no items yet')}</Nothing>}
        columns={[
          {
            key: 'shortName',
            title: trStr('简称', 'Label'),
            isFilling: true,
            ...cut(),
            render: (_, { item }) => item.title,
          },
          {
            key: 'name',
            title: trStr('名称', 'Stored code'),
            width: 200,
            ...cut(200),
            render: (_, { item }) => item.name,
          },
          { key: 'codeId', title: trStr('代码', 'Code'), width: 160, render: (_, { item }) => item.codeId },
          {
            key: 'displayOrder',
            title: trStr('展示顺序', 'Order'),
            width: 96,
            align: 'right',
            render: (_, { item }) => item.displayOrder,
          },
          {
            key: 'state',
            title: trStr('有效状态', 'State'),
            width: 112,
            render: (_, { item }) => <State item={item} />,
          },
          {
            key: 'description',
            title: trStr('参数描述', 'Description'),
            width: 240,
            ...cut(240),
            render: (_, { item }) => item.description,
          },
        ]}
        card={({ item, path }) => ({
          name: path,
          state: <State item={item} />,
          lines: [{ text: item.name, value: item.description }],
        })}
        operations={mayEdit ? operations : undefined}
        isTree
        drawnFrom={[rows.rows]}
      />
    </Dialog>
  );
}

/**
 * What the form enters; the ids and the parent come from the arguments of editItem.
 */
type Entered = Pick<
  ParameterItem,
  'codeId' | 'name' | 'shortName' | 'enName' | 'displayOrder' | 'state' | 'description'
>;

/**
 * One dialog for both cases: an item with an id is edited, one without is new. 'Add below' passes
 * just a parentId, so the other fields begin empty and state begins as '有效'.
 */
function editItem(type: ParameterType, item: Partial<ParamItem>, onSaved: () => unknown): void {
  const { id, parentId = '0', codeId, name, shortName, enName, displayOrder, state = '有效', description } = item;
  const texts = {
    codeId: trStr('请输入代码', 'Please enter the code'),
    name: trStr('请输入名称', 'Please enter the stored code'),
  };
  openRecord<Entered>({
    title: id
      ? trStr(`编辑参数项—${item.title}`, `Edit item — ${item.title}`)
      : trStr(`新增参数项—${type.name}`, `New item — ${type.name}`),
    initial: { codeId, name, shortName, enName, displayOrder, state, description },
    // paramId and parentId have no field in the form, so they are added after the values; an
    // edited item thereby keeps its parent. A shortName of blanks falls back to name: with name
    // 'A1' and shortName '  ' the item is saved with the label 'A1'.
    async save(values, once) {
      // Without a label the selects would offer an empty line.
      const entered = { ...values, shortName: values.shortName?.trim() || values.name, paramId: type.id, parentId };
      // Either call is awaited before the message, so one that throws leaves the message out.
      if (id) await changeItem({ ...entered, id });
      else await addOnce(once, entered, addItem, changeItem);
      message.success(trStr('保存成功', 'Saved'));
    },
    fields: (
      <>
        <Field
          name="codeId"
          label={trStr('代码', 'Code')}
          rules={[{ required: true, whitespace: true, message: texts.codeId }]}
        >
          <Input maxLength={20} placeholder={texts.codeId} />
        </Field>
        <Field
          name="name"
          label={trStr('名称', 'Stored code')}
          rules={[{ required: true, whitespace: true, message: texts.name }]}
          tooltip={trStr('业务单据中保存的值', 'What documents store')}
        >
          <Input maxLength={20} placeholder={texts.name} />
        </Field>
        <Field
          name="shortName"
          label={trStr('简称', 'Label')}
          tooltip={trStr('下拉框中显示的文字', 'What selects show in Chinese')}
        >
          <Input maxLength={10} placeholder={trStr('请输入简称', 'Please enter the label')} />
        </Field>
        <Field name="enName" label={trStr('英文简称', 'English label')}>
          <Input maxLength={50} placeholder={trStr('请输入英文简称', 'Please enter the English label')} />
        </Field>
        <Field name="displayOrder" label={trStr('展示顺序', 'Order')}>
          <Input maxLength={10} placeholder={trStr('请输入展示顺序', 'Please enter the order')} />
        </Field>
        <Field
          name="state"
          label={trStr('有效状态', 'State')}
          rules={[{ required: true, message: trStr('请选择有效状态', 'Please select the state') }]}
        >
          <Select
            options={[
              { value: '有效', label: trStr('有效', 'Valid') },
              { value: '无效', label: trStr('无效', 'Not valid') },
            ]}
          />
        </Field>
        <Field name="description" label={trStr('参数描述', 'Description')} size="full">
          <Input.TextArea
            rows={3}
            maxLength={30}
            placeholder={trStr('请输入参数描述', 'Please enter the description')}
          />
        </Field>
      </>
    ),
    onSaved,
  });
}
