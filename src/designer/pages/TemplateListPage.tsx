/*
 * Lists the stored templates and offers what can be done with them; adding, editing, importing and
 * deleting need the right 'template:edit', previewing and downloading don't. A search goes from
 * the list's form through conditionOf to the sysTemplate model, and its answer comes back as rows.
 * The same search leaves its category in the store, where a new template later finds it. Deleting,
 * importing and coming back from an opened template all end in renew, which asks the list to query
 * again.
 */
import { ImportOutlined } from '@ant-design/icons';
import { pickBy } from 'lodash-es';
import { type ReactNode, useRef, useState } from 'react';
import { handleShow } from '@/admin/access/checks';
import {
  apiDelete,
  apiGetAll,
  findReferencedSchema,
  saveFieldList,
  saveTemplateFile,
  type TemplateQuery,
  type TemplateRecord,
} from '@/admin/templates';
import { RowActions } from '@/components/table/RowActions';
import '@/admin/templates/models/sysTemplate';
import type { Action } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { usePhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { OPERATION } from '@/engine';
import { chooseFile, chooseFiles } from '@/files/chooseFile';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListColumn, ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { ImportDialog } from '../templates/ImportDialog';
import { compareTemplates, importFile, templatesOf } from '../templates/importing';
import { beginTemplate } from '../templates/newTemplate';
import { PreviewFrame } from '../templates/PreviewFrame';
import { TemplatePage, type TemplateStart } from '../templates/TemplatePage';

/**
 * Spread into TemplatePage as its props: either a stored template to edit or the beginning of a
 * new one, so the page can tell the two by the key it gets.
 */
type Opened = { template: TemplateRecord } | { start: TemplateStart };

/** All templates. One that is opened stands in place of the list, which waits with its search. */
export default function TemplateListPage() {
  // Null until the list is mounted, which is why find falls back to an empty search and renew may
  // do nothing.
  const list = useRef<QueryListHandle>(null);
  const [opened, setOpened] = useState<Opened>();
  const isPhone = usePhone();
  const mayEdit = handleShow('template:edit');

  // The category is dispatched before the query and read back by categoryInSearch, so a new
  // template begins in the category last searched for, not in one that is merely chosen in the
  // form. 'all' stands for no category.
  const find = async (): Promise<ListRow[]> => {
    const queryCondition = conditionOf(list.current?.queryFormData ?? {});
    await dispatch({
      type: 'sysTemplate/setAll',
      currentEditSchemaCategory: queryCondition.content?.category ?? 'all',
    });
    return rowsOf(await dispatch({ type: 'sysTemplate/apiGetAll', queryCondition }));
  };
  const renew = () => void list.current?.onQuery({ pageFlag: true });

  // The editor opens only after initTemplate is done, so it doesn't start on what the store held
  // before.
  const add = () =>
    beginTemplate(async (start) => {
      await dispatch({ type: 'sysTemplate/initTemplate' });
      // The defaults come first, so whatever `start` brings of its own replaces them: a start with
      // a category keeps it, whatever the search says.
      setOpened({ start: { serviceName: 'archive', category: categoryInSearch(), ...start } });
    });
  // Takes from the row only its uniqueCode and opens the record that the store holds under it. It
  // rejects when there is none, so a caller has to deal with the failure, as open does with
  // tellFailure.
  const edit = async ({ uniqueCode }: TemplateRecord) => {
    // Whatever the list shows may have been changed since.
    await dispatch({ type: 'sysTemplate/initTemplate' });
    // The state has to be read after the dispatch is awaited; read earlier, it would be the one
    // from before the reload.
    const template = getState().sysTemplate.templatesDb.find((one) => one.uniqueCode === uniqueCode);
    if (!template) throw new Error(trStr('模板已被他人删除', 'Somebody else has deleted the template'));
    setOpened({ template });
  };
  const open = (row: ListRow) => void edit(row as unknown as TemplateRecord).catch(tellFailure);
  const goBack = () => {
    setOpened(undefined);
    renew();
  };
  // The question is an argument and is awaited first, so the templates are fetched before anything
  // is asked, and a failed fetch ends the deletion there. An unconfirmed deletion leaves the list
  // as it is.
  const remove = async (template: TemplateRecord) => {
    const isDone = await askToDelete(
      [{ name: template.content.title ?? '', number: template.uniqueCode }],
      await questionBefore(template),
      () => apiDelete(template.id),
    );
    if (!isDone) return;
    message.success(trStr('删除成功', 'Deleted'));
    renew();
  };
  const importOne = async () => {
    const file = await chooseFile('.json');
    if (file && (await importFile(file))) renew();
  };
  // An empty choice ends here without fetching the stored templates. The dialog isn't awaited: the
  // button's promise is settled once it is open, and the list is queried again only if the dialog
  // closes with true.
  const importSeveral = async () => {
    const templates = await templatesOf(await chooseFiles('.json'));
    if (!templates.length) return;
    const rows = compareTemplates(templates, await apiGetAll());
    void openDialog<boolean>((close) => <ImportDialog rows={rows} close={close} />).then(
      (isImported) => isImported && renew(),
    );
  };

  // Without the right to edit, the first and last actions are left out altogether. Deleting is
  // disabled for templates whose serviceName is 'hiden'.
  const operationsOf = (template: TemplateRecord): Action[] => [
    ...(mayEdit ? [{ text: trStr('编辑', 'Edit'), onClick: () => edit(template) }] : []),
    { text: trStr('页面预览', 'Preview'), onClick: () => void preview(template) },
    { text: trStr('下载', 'Download'), onClick: () => saveTemplateFile(template) },
    { text: trStr('导出excel', 'Export the fields'), onClick: () => saveFieldList(template) },
    ...(mayEdit
      ? [
          {
            text: trStr('删除', 'Delete'),
            kind: 'refusal' as const,
            disabled: template.content.serviceName === 'hiden',
            onClick: () => remove(template),
          },
        ]
      : []),
  ];
  const operations: ListColumn = {
    key: OPERATION,
    title: trStr('操作', 'Actions'),
    width: 120,
    fixed: 'right',
    render: (_, row) => <RowActions actions={operationsOf(row as unknown as TemplateRecord)} />,
  };
  const withImports = (buttons: ReactNode[]) => [
    <BusyButton key="importOne" icon={<ImportOutlined />} onClick={importOne}>
      {trStr('导入', 'Import')}
    </BusyButton>,
    <BusyButton key="importSeveral" icon={<ImportOutlined />} onClick={importSeveral}>
      {trStr('批量导入', 'Import several')}
    </BusyButton>,
    ...buttons,
  ];
  return (
    <>
      <QueryList
        ref={list}
        queryCode="rootSchemaQueryCondition"
        onQuery={find}
        onAdd={mayEdit ? add : undefined}
        wrapColumns={(columns) => changeColumn(columns, 'title', (column) => ({ ...column, render: titleIn }))}
        link={{ column: 'title', opens: open }}
        onClickTableItem={isPhone ? open : undefined}
        appendColumns={[operations]}
        wrapButtons={mayEdit ? withImports : undefined}
        noRemoveButton
        hideSelection
        hideOperationColumn
      />
      {opened && <TemplatePage {...opened} onBack={goBack} />}
    </>
  );
}

/** Templates are stored with their Chinese title. */
const titleIn = (title: unknown) => englishIfKnown(String(title ?? ''));

/**
 * Changes the type only and copies nothing here; open and operationsOf turn a row back into a
 * template by the opposite cast.
 */
const rowsOf = (templates: readonly TemplateRecord[]) => templates as unknown as ListRow[];

/** What stands beside the content of a template; all else is searched for in it. Empty fields ask for nothing. */
function conditionOf(search: FormValues): TemplateQuery {
  // The rest pattern sends every search field not named here into `content`, so a new one needs no
  // change. { uniqueCode: 'A1', category: 'x' } gives uniqueCode 'A1' and content { category: 'x'
  // }.
  const { uniqueCode, alteredTimeFrom, alteredTimeTo, ...content } = pickBy(search, (value) => !isEmptyValue(value));
  return {
    uniqueCode: uniqueCode as string | undefined,
    alteredTimeFrom: alteredTimeFrom as string | undefined,
    // Until the end of that day.
    alteredTimeTo: alteredTimeTo ? `${alteredTimeTo} 23:59:59` : undefined,
    content,
  };
}

function categoryInSearch(): string | undefined {
  const { currentEditSchemaCategory } = getState().sysTemplate;
  return currentEditSchemaCategory === 'all' ? undefined : currentEditSchemaCategory;
}

/** Fields of other templates that stand for those of this one would vanish from their forms. */
async function questionBefore({ uniqueCode }: TemplateRecord): Promise<string> {
  // A template may refer to its own fields; these go with it and are no reason to warn.
  const others = findReferencedSchema(uniqueCode, undefined, await apiGetAll()).filter(
    (template) => template.uniqueCode !== uniqueCode,
  );
  const names = others.map(({ content, uniqueCode }) => content.title || uniqueCode);
  return names.length
    ? trStr(
        `以下模板引用了它的字段，删除后这些字段将从表单中消失：${names.join('、')}。确定删除吗？`,
        `These templates use its fields, which will vanish from their forms: ${names.join(', ')}. Delete it?`,
      )
    : trStr('确定删除吗？', 'Delete it?');
}

const preview = (template: TemplateRecord) =>
  openDialog((close) => (
    <Dialog size="full" open title={trStr('预览', 'Preview')} footer={null} onCancel={() => close()}>
      <PreviewFrame template={template} />
    </Dialog>
  ));
