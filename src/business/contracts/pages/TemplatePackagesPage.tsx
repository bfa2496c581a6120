/*
 * Keeps the register of template packages, and draws up all contracts of a package in one step.
 * The shared register page handles the package's name, while the templates inside it have a dialog
 * of their own. That dialog reads the stored package again after each change and writes at once,
 * so closing it has nothing left to save. Once it closes, the register is renewed, because its
 * column of template names may be out of date. Drawing up asks for a name and then leads to the
 * list of contract packages.
 */
import { Input, InputNumber, Select, Switch } from 'antd';
import { useCallback } from 'react';
import { RegisterPage } from '@/admin/params/pages/RegisterPage';
import { type Action, Actions, adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Dialog } from '@/components/Dialog';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { openDialog } from '@/core/dialogs';
import { navigate } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { englishIfKnown, nameSeparator, trNotEmpty, trPleaseSelect, trStr } from '@/core/utilsI18n';
import { getTemplates } from '@/designer/templates/ContractTemplateService';
import { RowsView } from '@/lists/rows/RowsPage';
import { inPages, type ReadRows, useRows } from '@/lists/rows/useRows';
import '../models/contractPackage';
import { inOrder, type TemplateConfig, type TemplatePackage } from '../packages';

/**
 * The packages are fetched whole and filtered here. Without a name condition all of them stay.
 */
const read = inPages<TemplatePackage>(async ({ name = '' }) =>
  (await dispatch({ type: 'contractPackage/apiGetTemplatePackages' })).filter((one) => one.name.includes(name)),
);

/** The contracts that a kind of deal needs: one step draws all of them up. */
export default function TemplatePackagesPage() {
  return (
    <RegisterPage<TemplatePackage>
      title={['合同模板包', 'Template packages']}
      fields={[
        {
          name: 'name',
          title: ['模板包名称', 'Package'],
          width: 280,
          must: true,
          isKey: true,
          isSearched: true,
          show: ({ name }) => englishIfKnown(name),
        },
        {
          name: 'templateConfigs',
          title: ['合同模板', 'Templates'],
          initial: '',
          // Joins the names in the order that inOrder gives, so the column follows the same order
          // as the dialog.
          show: (set) =>
            inOrder(set)
              .map(({ templateName }) => englishIfKnown(templateName))
              .join(nameSeparator()),
        },
      ]}
      read={read}
      add={({ name }, once) => dispatch({ type: 'contractPackage/apiAdd', obj: { name }, once })}
      change={(obj) => dispatch({ type: 'contractPackage/apiUpdate', obj })}
      remove={({ templatePackageId }) => dispatch({ type: 'contractPackage/apiRemove', templatePackageId })}
      operations={(set, renew) => [
        { text: trStr('生成合同', 'Draw up'), onClick: () => drawUp(set) },
        {
          text: trStr('模板维护', 'Templates'),
          // The promise settles when the dialog closes, and only then is the register read again.
          // It isn't awaited, so the click handler returns at once.
          onClick: () => void openDialog((close) => <TemplatesDialog set={set} close={close} />).then(renew),
        },
      ]}
      mayEdit
    />
  );
}

/**
 * Asks for the name of the new contract package and suggests that of the template package, which
 * may be kept or overwritten.
 */
function drawUp(template: TemplatePackage): void {
  const label = trStr('合同包名称', 'Name of the package');
  openRecord<Pick<TemplatePackage, 'name'>>({
    title: trStr('生成合同', 'Draw up the contracts'),
    size: 'small',
    initial: { name: template.name },
    saveText: trStr('生成', 'Draw up'),
    // The whole template package goes along with the name, since the contracts are drawn up from
    // its templates.
    save: ({ name }, once) => dispatch({ type: 'contractPackage/apiAddContractPack', template, name, once }),
    fields: (
      <Field
        name="name"
        label={label}
        rules={[{ required: true, whitespace: true, message: trNotEmpty(label, label) }]}
      >
        <Input maxLength={100} />
      </Field>
    ),
    onSaved: () => navigate('/Contract/packages'),
  });
}

/**
 * The id repeats templateId, to give each row an id of its own. That works as long as a template
 * stands in a package once, which the choice of options in edit sees to.
 */
type Row = TemplateConfig & { id: string };

/** The templates of a package. Each change counts at once. */
function TemplatesDialog({ set, close }: { set: TemplatePackage; close: () => void }) {
  const { templatePackageId } = set;
  // The reader changes only with the package. A plain function would be a new one on each render
  // of the dialog.
  const readRows = useCallback<ReadRows<Row>>(async () => {
    // Reads the stored package instead of using the one passed in, which still shows the state
    // from before the dialog opened.
    const stored = await dispatch({ type: 'contractPackage/apiGetOne', templatePackageId });
    const configs = inOrder(stored).map((config) => ({ ...config, id: config.templateId }));
    return { dataArray: configs, count: configs.length };
  }, [templatePackageId]);
  // The reader returns all templates whatever page is asked for, so the page size is set high
  // enough to hold them on one.
  const rows = useRows(readRows, { conditions: {}, pageSize: 1000 });

  // Serves both adding and editing: with a row it edits that row, without one it adds a template.
  const edit = async (config?: Row) => {
    // Before the first read has finished there are no rows, and the package counts as empty.
    const taken = rows.rows ?? [];
    // Only adding needs the templates. An edited row keeps its template, so the request is spared.
    const templates = config ? [] : await getTemplates();
    // Offers only templates that the package doesn't have yet. With t1 and t3 taken out of t1 to
    // t4, the choices are t2 and t4.
    const options = templates
      .filter(({ id }) => !taken.some(({ templateId }) => templateId === id))
      .map(({ id, content }) => ({ value: id, label: englishIfKnown(content.name ?? id) }));
    const label = { template: trStr('合同模板', 'Template'), place: trStr('顺序', 'Place') };
    // A new template is offered the place after the last row: after 1, 2 and 5 that is 6, and in
    // an empty package it is 1. It starts as not always needed.
    openRecord<TemplateConfig>({
      title: config ? englishIfKnown(config.templateName) : trStr('新增模板', 'Add a template'),
      size: 'small',
      initial: config ?? { displayOrder: (taken.at(-1)?.displayOrder ?? 0) + 1, notNull: false },
      async save(values) {
        // When editing, the form has no field for the template, so the id comes from the row. When
        // adding, it is the one chosen.
        const { id, templateName } = config ?? { id: values.templateId, templateName: '' };
        // For a new template the name is looked up among those fetched. When editing, that list is
        // empty and the name stored in the row stays.
        const name = templates.find((one) => one.id === id)?.content.name ?? templateName;
        // Adding passes on only id and name. The place and the switch follow with the update
        // below, so the order of the two calls matters and the first is awaited.
        if (!config) {
          await dispatch({ type: 'contractPackage/apiAddTemplate', templatePackageId, template: { id, name } });
        }
        // Id and name come after the form's values, so they win over whatever the form holds under
        // these keys.
        const template = { ...values, templateId: id, templateName: name };
        await dispatch({ type: 'contractPackage/apiUpdatePackageTemplate', templatePackageId, template });
      },
      fields: (
        <>
          {!config && (
            <Field
              name="templateId"
              label={label.template}
              rules={[{ required: true, message: trPleaseSelect(label.template, label.template) }]}
            >
              <Select options={options} showSearch optionFilterProp="label" />
            </Field>
          )}
          <Field
            name="displayOrder"
            label={label.place}
            rules={[{ required: true, message: trNotEmpty(label.place, label.place) }]}
          >
            <InputNumber min={1} precision={0} />
          </Field>
          <Field name="notNull" label={trStr('必备合同', 'Always needed')} valuePropName="checked">
            <Switch />
          </Field>
        </>
      ),
      onSaved: rows.ask,
    });
  };
  // The row goes into the action as it is. The list is read again only if the deletion was carried
  // out.
  const remove = async (config: Row) => {
    const isDone = await askToDelete([{ name: englishIfKnown(config.templateName) }], undefined, () =>
      dispatch({ type: 'contractPackage/apiDeletePackageTemplate', templatePackageId, template: config }),
    );
    if (isDone) await rows.ask();
  };
  const operations = (config: Row): Action[] => [
    { text: trStr('编辑', 'Edit'), onClick: () => edit(config) },
    { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(config) },
  ];
  // Gives false for a template that may be left out, and React shows nothing for false.
  const needed = ({ notNull }: Row) => notNull && trStr('必备', 'Always needed');
  return (
    <Dialog
      size="form"
      open
      title={trStr(`模板维护—${set.name}`, `Templates — ${englishIfKnown(set.name)}`)}
      onCancel={close}
      footer={<Actions actions={[{ text: trStr('关闭', 'Close'), onClick: close }, adding(() => edit())]} />}
    >
      <RowsView<Row>
        rows={rows}
        isWhole
        nothing={<Nothing isInside>{trStr('还没有模板', 'There are no templates yet')}</Nothing>}
        columns={[
          {
            key: 'displayOrder',
            title: trStr('顺序', 'Place'),
            width: 72,
            align: 'right',
            render: (_, row) => row.displayOrder,
          },
          {
            key: 'templateName',
            title: trStr('合同模板', 'Template'),
            isFilling: true,
            render: (_, row) => englishIfKnown(row.templateName),
          },
          { key: 'notNull', title: trStr('必备合同', 'Always needed'), width: 120, render: (_, row) => needed(row) },
        ]}
        card={(row) => ({ name: englishIfKnown(row.templateName), lines: [{ value: needed(row) }] })}
        operations={operations}
      />
    </Dialog>
  );
}
