/*
 * Manages the entries of the side menu as a tree, from search to editing. `MENUS` tells the
 * general `TreePage` how to read, edit and turn menus valid or invalid, and the page itself adds
 * only the icon beside the name. `edit` serves new and existing menus alike and maps refusals by
 * the server to the field they concern.
 */
import { Input, InputNumber } from 'antd';
import { Field } from '@/components/Fields';
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { openRecord } from '@/components/RecordDialog';
import { codeConstants } from '@/core/constant';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { getMenuTreePage, initMenuEdit, invalid, saveOrUpdate } from '../MenuService';
import { saveRecord, unlessChanged } from '../saving';
import type { Menu } from '../types';
import { IconBox, NeededText, TreeBox, ValidField } from './fields';
import { type TreeArea, TreePage } from './TreePage';

/**
 * `edit` is declared further down as a function, so it is hoisted and can be named here. As a
 * `const` arrow it would fail while the module loads.
 */
const MENUS: TreeArea<Menu> = {
  kind: 'menu',
  title: ['菜单管理', 'Menus'],
  nameField: 'name',
  search: {
    name: ['菜单名称', 'Name'],
    menuPath: ['菜单路径', 'Path'],
    functionString: ['权限标识', 'Permission key'],
  },
  page: getMenuTreePage,
  edit,
  // Sends the whole menu back with `valid` and `addOrEdit` placed after the spread, so that they
  // win over values the row may carry.
  makeValid: (menu) => saveOrUpdate({ ...menu, valid: '1', addOrEdit: 'edit' }),
  makeInvalid: invalid,
};

/** The entries of the side menu. */
export default function MenuPage() {
  return (
    <TreePage
      area={MENUS}
      cells={{
        name: ({ menuIcon, name }) => (
          <>
            {menuIcon && <ImageIconDisplay type={menuIcon} />} {trStr(name)}
          </>
        ),
      }}
    />
  );
}

/**
 * The `id` decides the mode: without one nothing is read and the form starts as a new menu.
 * `onSaved` is handed on to the record dialog.
 */
async function edit({ id }: { id?: string }, onSaved: () => unknown): Promise<void> {
  // Called once to fill the form and again by the check on saving, so it must fetch afresh each
  // time.
  const read = async () => (id ? dataIn<Menu>(await initMenuEdit({ id })) : undefined);
  const menu = await read();
  const demandSame = unlessChanged(menu, read);
  openRecord<Menu>({
    title: menu ? trStr(`编辑菜单—${menu.name}`, `Edit menu — ${trStr(menu.name)}`) : trStr('新建菜单', 'New menu'),
    initial: { valid: '1', ...menu, parentId: menu?.parentId || undefined },
    // `once` comes from the record dialog and goes on to `saveRecord` untouched.
    async save(values, once) {
      // A new menu has no earlier state to compare with, so only an edit is checked.
      if (menu) await demandSame();
      // The form holds a missing parent as undefined and the service gets an empty string. A top
      // menu read with '' thus shows the placeholder and is sent as '' again. For a new menu `id`
      // is undefined despite the cast.
      await saveRecord(once, { ...values, id: id as string, parentId: values.parentId ?? '' }, saveOrUpdate);
      message.success(
        menu ? trStr('菜单修改成功', 'The menu was changed') : trStr('菜单新建成功', 'The menu was created'),
      );
    },
    refusedAt: {
      [codeConstants.MENU_PATH_EXIST.code]: 'menuPath',
      [codeConstants.PARENT_ERROR.code]: 'parentId',
      [codeConstants.HASNOPARENT.code]: 'parentId',
      [codeConstants.HASCHILD_MENU.code]: 'valid',
    },
    fields: (
      <>
        <NeededText name="name" label={['菜单名称', 'Name']} />
        <Field name="parentId" label={trStr('上级菜单', 'Upper menu')}>
          <TreeBox of="menu" without={id} placeholder={trStr('无上级菜单', 'None')} />
        </Field>
        <Field
          name="menuPath"
          label={trStr('菜单路径', 'Path')}
          size="full"
          extra={trStr(
            '新表单：/FormPageByCode?code=模板编码；新列表：/QueryList/query?queryCode=列表编码&code=表单编码',
            'A new form: /FormPageByCode?code=its code. A new list: /QueryList/query?queryCode=its code&code=code of its form',
          )}
        >
          <Input maxLength={200} />
        </Field>
        <Field name="functionString" label={trStr('权限标识', 'Permission key')}>
          <Input maxLength={100} />
        </Field>
        <Field name="menuIcon" label={trStr('图标', 'Icon')}>
          <IconBox />
        </Field>
        <Field name="sort" label={trStr('排序', 'Order')}>
          <InputNumber min={0} precision={0} />
        </Field>
        <ValidField />
      </>
    ),
    onSaved,
  });
}
