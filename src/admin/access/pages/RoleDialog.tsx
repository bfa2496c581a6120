/*
 * Opens the form for a new or existing role and saves it. The options and the role are read before
 * the dialog opens, so the fields start complete. Two values steer the form while it is filled in:
 * the range decides whether organisations have to be named, and the role's own organisation can't
 * be picked among them. An existing role is read again before saving, to notice changes made in
 * the meantime.
 */
import { Form, Input, Select } from 'antd';
import { omit } from 'lodash-es';
import { Field } from '@/components/Fields';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { getDictdetail, getRoleScope, type Options, optionsOf } from '../dictionary';
import { initRoleEdit, saveOrUpdate } from '../RoleService';
import { saveRecord, unlessChanged } from '../saving';
import type { Role } from '../types';
import { IconBox, NeededText, needed, TreeBox, ValidField } from './fields';

/** The range "00" means the organisations that are named. */
const CUSTOM = '00';

/**
 * Handed to the form fields by spreading, so these keys are also the names of their props.
 */
interface RoleOptions {
  types: Options;
  scopes: Options;
}

/**
 * Shared with the details dialog of a role, which turns the stored codes into labels with the same
 * options.
 */
export async function readRoleOptions(): Promise<RoleOptions> {
  const [types, scopes] = await Promise.all([
    optionsOf(getDictdetail({ code: 'role_type' })),
    optionsOf(getRoleScope({ code: 'group_type' })),
  ]);
  return { types, scopes };
}

/** Opens the dialog that creates a role or edits one. */
export async function editRole({ id }: { id?: string }, onSaved: () => unknown): Promise<void> {
  // Runs on opening and again when an existing role is saved. For a new role it sends no request
  // and gives undefined.
  const read = async () => (id ? dataIn<Role>(await initRoleEdit({ id })) : undefined);
  const [options, role] = await Promise.all([readRoleOptions(), read()]);
  // The granted permissions are left out on both sides: this form doesn't edit them, so a
  // difference in them alone mustn't stop a save.
  const demandSame = unlessChanged(omit(role, 'functions'), async () => omit(await read(), 'functions'));
  openRecord<Role>({
    title: role ? trStr(`编辑角色—${role.roleName}`, `Edit role — ${role.roleName}`) : trStr('新建角色', 'New role'),
    initial: { valid: '1', ...role, parentId: role?.parentId || undefined },
    async save(values, once) {
      // Comes before the write, so that a rejection here leaves the stored role untouched.
      if (role) await demandSame();
      // Clears organisations that no longer apply: a role that goes from "00" with two of them to
      // another range is saved with an empty list.
      const customScopes = values.roleScope === CUSTOM ? values.customScopes : [];
      // The form has no field for the order, so it is taken from the role that was read; otherwise
      // an edit would send none. A new role has neither an id nor an order here.
      await saveRecord(once, { ...values, id: role?.id as string, sort: role?.sort, customScopes }, saveOrUpdate);
      message.success(
        role
          ? trStr(`${values.roleName} 修改成功`, `${values.roleName} was changed`)
          : trStr(`新建角色 ${values.roleName} 成功`, `${values.roleName} was created`),
      );
    },
    refusedAt: {
      [codeConstants.ROLENAME_EXIST.code]: 'roleName',
      [codeConstants.ROLECODE_EXIST.code]: 'code',
      [codeConstants.HASNOPARENT.code]: 'parentId',
      [codeConstants.PARENT_ERROR.code]: 'parentId',
      [codeConstants.HASCHILD_ROLE.code]: 'valid',
    },
    fields: <RoleFields id={role?.id} {...options} />,
    onSaved,
  });
}

/**
 * Has to be rendered inside the form of the dialog, because it takes the form instance from the
 * context.
 */
function RoleFields({ id, types, scopes }: RoleOptions & { id?: string }) {
  const form = Form.useFormInstance<Role>();
  // Watching the value redraws the fields at each change, so the box for the organisations comes
  // and goes with the chosen range.
  const scope = Form.useWatch('roleScope', form);
  // The organisation that the role belongs to is switched off in the box for the custom range, and
  // this follows a new choice at once.
  const own = Form.useWatch('namespace', form);
  return (
    <>
      <NeededText name="roleName" label={['角色名称', 'Name']} />
      <NeededText name="code" label={['角色编码', 'Code']} />
      <Field name="parentId" label={trStr('上级角色', 'Upper role')}>
        <TreeBox of="role" without={id} placeholder={trStr('无上级角色', 'None')} />
      </Field>
      <Field
        name="roleType"
        label={trStr('角色类型', 'Type')}
        rules={needed(trStr('请输入角色类型', 'Please choose the type'))}
      >
        <Select options={types} />
      </Field>
      <Field name="namespace" label={trStr('所属机构', 'Organisation')}>
        <TreeBox of="organization" />
      </Field>
      <Field
        name="roleScope"
        label={trStr('数据范围', 'Data scope')}
        rules={needed(trStr('请选择数据范围', 'Please choose the data scope'))}
      >
        <Select options={scopes} />
      </Field>
      {scope === CUSTOM && (
        <Field
          name="customScopes"
          label={trStr('自定义范围', 'Organisations')}
          size="full"
          rules={[{ required: true, message: trStr('请选择指定范围', 'Please choose the organisations') }]}
        >
          <TreeBox of="organization" multiple isOff={(one) => one.id === own} />
        </Field>
      )}
      <Field name="roleIcon" label={trStr('图标', 'Icon')}>
        <IconBox />
      </Field>
      <ValidField />
      <Field name="description" label={trStr('描述', 'Description')} size="full">
        <Input.TextArea autoSize={{ minRows: 2 }} maxLength={100} />
      </Field>
    </>
  );
}
