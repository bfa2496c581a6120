/*
 * Manages the tree of permissions. TreePage does the searching and drawing, steered by the
 * PERMISSIONS description, while this code supplies the cells and the edit dialog. The access
 * types are read twice over: by the page for its labels, and by each opening of the dialog for its
 * options. Before an existing permission is saved, it is read again and compared with what the
 * dialog was opened with.
 */
import { CheckOutlined, CloseOutlined } from '@ant-design/icons';
import { Input, Select } from 'antd';
import { Field } from '@/components/Fields';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { useLookUp } from '@/components/lookUp';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { getDictdetail, labelIn, optionsOf } from '../dictionary';
import { getPermissionTreePage, initPermissionEdit, invalid, saveOrUpdate } from '../PermissionService';
import { saveRecord, unlessChanged } from '../saving';
import type { Permission } from '../types';
import { NeededText, TreeBox, ValidField, YesNo } from './fields';
import { type TreeArea, TreePage } from './TreePage';

/**
 * Stands outside the component, so TreePage gets the same object at each render. The edit function
 * can be named here before its definition because function declarations are hoisted.
 */
const PERMISSIONS: TreeArea<Permission> = {
  kind: 'permission',
  title: ['权限管理', 'Permissions'],
  nameField: 'name',
  search: {
    name: ['权限名称', 'Name'],
    functionString: ['权限标识', 'Key'],
    functionPath: ['权限路径', 'Path'],
  },
  page: getPermissionTreePage,
  edit,
  // Sends the whole permission with its state changed, through the same service call that the
  // dialog uses, whereas making it invalid has a call of its own.
  makeValid: (permission) => saveOrUpdate({ ...permission, valid: '1', addOrEdit: 'edit' }),
  makeInvalid: invalid,
};

const readAccessTypes = () => optionsOf(getDictdetail({ code: 'access_type' }));

/**
 * Anything but '1' gets the cross, a missing value included.
 */
const Whether = ({ value }: { value?: string }) =>
  value === '1' ? <CheckOutlined aria-label={trStr('是', 'Yes')} /> : <CloseOutlined aria-label={trStr('否', 'No')} />;

/** What can be granted, by the keys that screens and services ask for. */
export default function PermissionPage() {
  // Undefined until the look-up has answered. The tree lists it in drawnFrom because the access
  // type cells are drawn from it.
  const { value: accessTypes } = useLookUp('types', readAccessTypes);
  return (
    <TreePage
      area={PERMISSIONS}
      cells={{
        name: ({ functionIcon, name }) => (
          <>
            {functionIcon && <ImageIconDisplay type={functionIcon} />} {trStr(name)}
          </>
        ),
        accessType: ({ accessType }) => labelIn(accessTypes, accessType),
        rowFilter: ({ rowFilter }) => <Whether value={rowFilter} />,
        columnFilter: ({ columnFilter }) => <Whether value={columnFilter} />,
      }}
      drawnFrom={[accessTypes]}
    />
  );
}

/**
 * Without an id the dialog creates a permission: read then gives undefined and sends no request.
 */
async function edit({ id }: { id?: string }, onSaved: () => unknown): Promise<void> {
  const read = async () => (id ? dataIn<Permission>(await initPermissionEdit({ id })) : undefined);
  const [permission, accessTypes] = await Promise.all([read(), readAccessTypes()]);
  // Keeps the permission as it was on opening, along with the function that fetches it anew for
  // the comparison on saving.
  const demandSame = unlessChanged(permission, read);
  openRecord<Permission>({
    title: permission
      ? trStr(`编辑权限—${permission.name}`, `Edit permission — ${trStr(permission.name)}`)
      : trStr('新建权限', 'New permission'),
    initial: {
      valid: '1',
      rowFilter: '0',
      columnFilter: '0',
      ...permission,
      parentId: permission?.parentId || undefined,
    },
    async save(values, once) {
      // Has to come before the write. If it rejects, nothing is saved, so a change made elsewhere
      // in the meantime isn't overwritten. A new permission has nothing to compare.
      if (permission) await demandSame();
      // The form has no field for the order or the icon, so both are carried over from the
      // permission that was read. A new one gets 0 as its order and no icon.
      const { sort = 0, functionIcon } = permission ?? {};
      // These keys follow the spread and win over the form's values. On opening, an empty parent
      // becomes undefined so that the placeholder shows; here an undefined one is turned back into
      // a string.
      const record = { ...values, id: id as string, parentId: values.parentId ?? '', sort, functionIcon };
      await saveRecord(once, record, saveOrUpdate);
      message.success(
        permission
          ? trStr('权限修改成功', 'The permission was changed')
          : trStr('权限新建成功', 'The permission was created'),
      );
    },
    refusedAt: {
      [codeConstants.PERMISSIONNAME_EXIST.code]: 'name',
      [codeConstants.PERMISSIONSTRING_EXIST.code]: 'functionString',
      [codeConstants.PARENT_ERROR.code]: 'parentId',
      [codeConstants.HASNOPARENT.code]: 'parentId',
      [codeConstants.HASCHILD_PERMISSION.code]: 'valid',
    },
    fields: (
      <>
        <NeededText name="name" label={['权限名称', 'Name']} />
        <NeededText name="functionString" label={['权限标识', 'Key']} longest={100} />
        <Field name="parentId" label={trStr('上级权限', 'Upper one')}>
          <TreeBox of="permission" without={id} placeholder={trStr('无上级权限', 'None')} />
        </Field>
        <Field name="functionPath" label={trStr('权限路径', 'Path')}>
          <Input maxLength={200} />
        </Field>
        <Field name="accessType" label={trStr('访问类型', 'Access type')}>
          <Select options={accessTypes} allowClear />
        </Field>
        <ValidField />
        <Field name="rowFilter" label={trStr('行授权', 'Row rules')}>
          <YesNo />
        </Field>
        <Field name="columnFilter" label={trStr('列授权', 'Column rules')}>
          <YesNo />
        </Field>
      </>
    ),
    onSaved,
  });
}
