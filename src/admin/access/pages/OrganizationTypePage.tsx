/*
 * Lists the organisation types with a search and opens a dialog to add or edit one. The search
 * conditions go through useRows to the read function, which fetches and filters the records. The
 * kinds come from a dictionary look-up and serve the search box, the labels and the dialog alike.
 * The dialog is handed rows.ask as its onSaved, which is how a saved type gets back into the list.
 */
import { Select } from 'antd';
import { adding } from '@/components/Actions';
import { Field } from '@/components/Fields';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import { getDictdetail, labelIn, type Options, optionsOf } from '../dictionary';
import { addOrEditOrgType, getOrganizationType } from '../OrganizationService';
import { saveRecord } from '../saving';
import type { OrganizationType } from '../types';
import { Validity, validityBox } from '../Validity';
import { NeededText, needed, ValidField } from './fields';

/**
 * Validity alone narrows the request. Name and kind are matched here, on the one page of up to
 * 1000 records that was fetched, and inPages gets the whole filtered array.
 */
const read = inPages<OrganizationType>(async ({ valid, name = '', type }) => {
  const answer = await getOrganizationType({ valid: valid ? [valid] : [], page: { current: 1, pageSize: 1000 } });
  // The match on the name is case-sensitive, an empty name fits every record, and an unset type
  // lets all kinds pass. An answer without content counts as an empty list.
  return (dataIn(answer)?.content ?? []).filter((one) => one.name.includes(name) && (!type || one.type === type));
});

/** The kinds of organisations, each by a name of its own. */
export default function OrganizationTypePage() {
  // The list starts with the valid types, the same value that a new type gets in the dialog.
  const rows = useRows(read, { conditions: { valid: '1' }, pageSize: 20 });
  // Until the dictionary has answered, kinds is an empty array, so the select boxes have no
  // options yet.
  const { value: kinds = [] } = useLookUp('kinds', () => optionsOf(getDictdetail({ code: 'group_type' })));
  const edit = (type?: OrganizationType) => editType(type, kinds, rows.ask);
  const add = adding(() => edit());
  const kindOf = ({ type }: OrganizationType) => labelIn(kinds, type);
  return (
    <RowsPage
      name={trStr('组类型', 'Organisation types')}
      actions={handleShow('orgType:add') ? [add] : undefined}
      search={
        <SearchBoxes
          boxes={[
            { name: 'name', label: trStr('名称', 'Name') },
            { name: 'type', label: trStr('组类型', 'Kind'), options: kinds },
            validityBox(),
          ]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={<Nothing>{trStr('没有符合条件的组类型', 'No type fits the search')}</Nothing>}
      columns={[
        { key: 'name', title: trStr('名称', 'Name'), render: (_, { name }) => englishIfKnown(name), isFilling: true },
        { key: 'type', title: trStr('组类型', 'Kind'), width: 200, render: (_, type) => kindOf(type) },
        {
          key: 'valid',
          title: trStr('状态', 'State'),
          width: 120,
          render: (_, { valid }) => <Validity valid={valid} />,
        },
      ]}
      drawnFrom={[rows.rows, kinds]}
      card={(type) => ({
        name: englishIfKnown(type.name),
        state: <Validity valid={type.valid} />,
        lines: [{ text: kindOf(type) }],
      })}
      operations={(type) =>
        handleShow('organization:edit') ? [{ text: trStr('编辑', 'Edit'), onClick: () => edit(type) }] : []
      }
    />
  );
}

/**
 * Without a type the dialog creates one. The spread comes after valid, so an existing type keeps
 * its own state and '1' holds for new ones.
 */
const editType = (type: OrganizationType | undefined, kinds: Options, onSaved: () => unknown): void =>
  openRecord<OrganizationType>({
    title: type ? trStr(`编辑组类型—${type.name}`, `Edit type — ${type.name}`) : trStr('新建组类型', 'New type'),
    initial: { valid: '1', ...type },
    async save(values, once) {
      // The id is set after the values, so it is that of the record which was opened; for a new
      // type it is undefined in spite of the cast. A rejected save skips the message below.
      await saveRecord(once, { ...values, id: type?.id as string }, addOrEditOrgType);
      message.success(trStr('操作成功', 'Saved'));
    },
    refusedAt: {
      [codeConstants.ORGANIZATION_TYPE_NAME_EXIST.code]: 'name',
      [codeConstants.ORGANIZATION_TYPE_HAS_VALID_ORGANIZATIONS.code]: 'valid',
    },
    fields: (
      <>
        <NeededText name="name" label={['名称', 'Name']} />
        <Field
          name="type"
          label={trStr('组类型', 'Kind')}
          rules={needed(trStr('请选择组类型', 'Please choose the kind'))}
        >
          <Select options={kinds} />
        </Field>
        <ValidField />
      </>
    ),
    onSaved,
  });
