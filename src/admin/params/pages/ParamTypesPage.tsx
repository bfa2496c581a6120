/*
 * Lists the code tables, searches, exports and imports them, and opens the items of one in
 * ItemsDialog. The types are read and then filtered here by find, which the list and the export of
 * results share, so both follow the same rules. Adding, changing, deleting and importing end with
 * rows.ask, which reads the list again. The areas are themselves items of a code table,
 * ModuleFunction, and supply both options and labels.
 */
import { Input, Select } from 'antd';
import { useEffect } from 'react';
import { type Action, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { DayBox } from '@/components/DayBox';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import dayjs from '@/core/dayjs';
import { usePhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { dispatch, useStore } from '@/core/store';
import { trPleaseInput, trStr } from '@/core/utilsI18n';
import { chooseFile } from '@/files/chooseFile';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { type Conditions, inPages, useRows } from '@/lists/rows/useRows';
import { handleShow } from '../../access/checks';
import { addOnce, addType, changeType, readTypes, removeType } from '../items';
import { exportType, exportTypes, importTypes } from '../transfer';
import type { ParameterType, ParamItem } from '../types';
import { cut, ItemsDialog } from './ItemsDialog';
import '../models/params';

/**
 * Conditions left out let everything through: an empty text is part of every text, and the area
 * and the end day are skipped when empty. Keys are compared without regard to case, so 'PROD'
 * finds 'productList', while name has to match in case too.
 */
async function find(conditions: Conditions): Promise<ParameterType[]> {
  // The word function is reserved, so the condition needs another name as a variable.
  const { typeName = '', name = '', function: area, alteredTimeBegin = '', alteredTimeEnd } = conditions;
  return (await readTypes()).filter((type) => {
    // Days are compared as text, which works because YYYY-MM-DD sorts by time; the bounds have to
    // come in that form. Both bounds are included, whatever the hour of the change. A type without
    // alteredTime has '', which fails a begin but passes an end.
    const day = dayOf(type);
    return (
      type.typeName.toLowerCase().includes(typeName.toLowerCase()) &&
      type.name.includes(name) &&
      (!area || type.function === area) &&
      day >= alteredTimeBegin &&
      (!alteredTimeEnd || day <= alteredTimeEnd)
    );
  });
}
const read = inPages(find);

const dayOf = ({ alteredTime }: ParameterType) => (alteredTime ? dayjs(alteredTime).format('YYYY-MM-DD') : '');

/** The business code tables: what the selects of all screens offer. */
export default function ParamTypesPage() {
  const isPhone = usePhone();
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const areas = useStore(({ params }) => params.ModuleFunction);
  // The void drops the promise, since React takes what an effect returns for its cleanup.
  useEffect(() => void dispatch({ type: 'params/getParamItems', paramCode: 'ModuleFunction' }), []);
  // Falls back to the stored value while the areas aren't loaded or when none matches.
  const areaOf = (type: ParameterType) =>
    areas?.find(({ shortName }) => shortName === type.function)?.title ?? type.function;
  // Areas that aren't valid drop out of the options, while areaOf still finds their titles for
  // types that use them.
  const options = optionsOf(areas);

  const mayEdit = handleShow('param:edit');
  // A new type needs the others as they are now, since editType tests its key against them. An
  // edited one gets an empty list: its key can't be changed, and in the full list it would clash
  // with itself.
  const edit = async (type?: ParameterType) => editType(type, type ? [] : await readTypes(), options, rows.ask);
  const openItems = (type: ParameterType) => openDialog((close) => <ItemsDialog type={type} close={close} />);
  const remove = async (type: ParameterType) => {
    const isDone = await askToDelete(
      [{ name: type.name, number: type.typeName }],
      trStr('确认删除吗？', 'Delete it?'),
      () => removeType({ id: type.id }),
    );
    if (!isDone) return;
    message.success(trStr('删除成功', 'Deleted'));
    await rows.ask();
  };
  const takeIn = async () => {
    const file = await chooseFile();
    // Without a file, or when the import gives no true result, the list isn't read again.
    if (file && (await importTypes(file))) await rows.ask();
  };
  // Calling edit without an argument is what opens a new type; handing over edit itself could let
  // an argument of the button in as the type.
  const add = adding(() => edit());
  // Files of parameters go from desk to desk.
  const files: Action[] = [
    {
      text: trStr('导出查询结果', 'Export what is found'),
      // Takes the conditions of the list's query and reads again, so the file gets all that is
      // found and not just the page of 20 on show.
      onClick: async () => exportTypes(await find(rows.query.conditions)),
    },
    ...(mayEdit ? [{ text: trStr('导入查询结果', 'Import'), onClick: takeIn }] : []),
  ];
  // Items and export don't depend on the right to edit; ItemsDialog tests that right by itself.
  const operations = (type: ParameterType): Action[] => [
    { text: trStr('参数项维护', 'Items'), onClick: () => void openItems(type) },
    { text: trStr('导出', 'Export'), onClick: () => exportType(type) },
    ...(mayEdit
      ? [
          { text: trStr('编辑', 'Edit'), onClick: () => edit(type) },
          { text: trStr('删除', 'Delete'), kind: 'refusal' as const, onClick: () => remove(type) },
        ]
      : []),
  ];
  return (
    <RowsPage
      name={trStr('通用参数', 'Code tables')}
      actions={[...(isPhone ? [] : files), ...(mayEdit ? [add] : [])]}
      search={
        <SearchBoxes
          boxes={[
            { name: 'typeName', label: trStr('参数名称', 'Key') },
            { name: 'function', label: trStr('功能模块', 'Area'), options },
            { name: 'name', label: trStr('展示名称', 'Name') },
            dayBox('alteredTimeBegin', trStr('修改时间起', 'Changed from')),
            dayBox('alteredTimeEnd', trStr('修改时间止', 'Changed until')),
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有符合条件的参数', 'No code table fits the search')}</Nothing>}
      columns={[
        {
          key: 'name',
          title: trStr('展示名称', 'Name'),
          width: 240,
          ...cut(240),
          render: (_, type) => <NameLink onClick={() => void openItems(type)}>{type.name}</NameLink>,
        },
        {
          key: 'typeName',
          title: trStr('参数名称', 'Key'),
          width: 240,
          ...cut(240),
          render: (_, { typeName }) => typeName,
        },
        { key: 'function', title: trStr('功能模块', 'Area'), width: 200, render: (_, type) => areaOf(type) },
        {
          key: 'description',
          title: trStr('描述信息', 'Description'),
          isFilling: true,
          ...cut(),
          render: (_, { description }) => description,
        },
        { key: 'alteredTime', title: trStr('修改时间', 'Changed'), width: 120, render: (_, type) => dayOf(type) },
      ]}
      drawnFrom={[rows.rows, areas]}
      card={(type) => ({ name: type.name, lines: [{ text: type.typeName, value: areaOf(type) }] })}
      operations={operations}
    />
  );
}

/** Types store the Chinese original, whatever the label reads. */
const optionsOf = (areas: readonly ParamItem[] = []) =>
  areas.filter(({ state }) => state === '有效').map(({ shortName, title }) => ({ value: shortName, label: title }));

/**
 * The name has to be the key under which find looks for the condition.
 */
const dayBox = (name: string, label: string) => ({ name, label, control: <DayBox label={label} /> });

function editType(
  type: ParameterType | undefined,
  others: readonly ParameterType[],
  options: ReturnType<typeof optionsOf>,
  onSaved: () => unknown,
): void {
  const label = {
    typeName: trStr('参数名称', 'Key'),
    name: trStr('展示名称', 'Name'),
    area: trStr('功能模块', 'Area'),
  };
  const needed = (text: string) => ({ required: true, whitespace: true, message: trPleaseInput(text, text) });
  openRecord<Omit<ParameterType, 'id'>>({
    title: type
      ? trStr(`编辑参数—${type.name}`, `Edit code table — ${type.name}`)
      : trStr('新增参数', 'New code table'),
    initial: type,
    async save(values, once) {
      if (type) await changeType({ ...values, id: type.id });
      else await addOnce(once, values, addType, changeType);
      message.success(trStr('保存成功', 'Saved'));
    },
    fields: (
      <>
        <Field
          name="typeName"
          label={label.typeName}
          rules={[
            needed(label.typeName),
            {
              // Returning passes the rule, and throwing rejects it with the text for the field.
              // The comparison is exact; for an edited type others is empty, so the rule passes.
              validator: async (_, value) => {
                if (!others.some(({ typeName }) => typeName === value)) return;
                throw new Error(trStr('参数名称已存在，请修改后重试', 'This key is taken. Please choose another one'));
              },
            },
          ]}
        >
          <Input maxLength={50} disabled={Boolean(type)} />
        </Field>
        <Field name="name" label={label.name} rules={[needed(label.name)]}>
          <Input maxLength={50} />
        </Field>
        <Field name="function" label={label.area} rules={[needed(label.area)]}>
          <Select options={options} showSearch optionFilterProp="label" />
        </Field>
        <Field name="description" label={trStr('描述信息', 'Description')} size="full">
          <Input.TextArea rows={3} maxLength={50} />
        </Field>
      </>
    ),
    onSaved,
  });
}
