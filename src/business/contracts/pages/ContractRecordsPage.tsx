/*
 * Shows the contracts drawn up from templates as a paged list, and lets people search, draw up,
 * open and delete them. The reader fetches contracts, templates and packages whole, filters them
 * here and joins the template and package names onto each contract. A search and a finished
 * deletion both go through rows.ask, so the list shows what is stored. Drawing up runs in a dialog
 * and then leads to the new contract's own page. The two bare model imports are there for their
 * effects alone, as nothing is taken from them by name.
 */
import { Input, Select } from 'antd';
import { adding } from '@/components/Actions';
import { askToDelete } from '@/components/askToDelete';
import { Field } from '@/components/Fields';
import { Nothing } from '@/components/Nothing';
import { openRecord } from '@/components/RecordDialog';
import { SearchBoxes } from '@/components/SearchBoxes';
import { navigate } from '@/core/routing/navigation';
import { dispatch } from '@/core/store';
import { englishIfKnown, trNotEmpty, trPleaseSelect, trStr } from '@/core/utilsI18n';
import { getTemplates } from '@/designer/templates/ContractTemplateService';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import { inPages, useRows } from '@/lists/rows/useRows';
import '../models/contractList';
import '../models/contractPackage';
import type { ContractRecord } from '../records';

/**
 * A contract holds only the ids of its template and package. The reader adds their names, and each
 * is an empty string where no match is found.
 */
interface Row extends ContractRecord {
  templateName: string;
  packageName: string;
}

/**
 * A missing name condition becomes an empty string, which every name includes, so an empty search
 * keeps all contracts. The template narrows the list only when one is given.
 */
const read = inPages<Row>(async ({ name = '', templateId }) => {
  // The three requests run side by side, as none needs another's result. If one fails, the whole
  // read fails, and no list with half its names appears.
  const [contracts, templates, packages] = await Promise.all([
    dispatch({ type: 'contractList/getContractList' }),
    getTemplates(),
    dispatch({ type: 'contractPackage/apiGetAll' }),
  ]);
  // Filtering comes before the join, so names are looked up only for contracts that stay. The
  // result is then turned round on a copy: what came last stands first.
  return contracts
    .filter(({ content }) => nameIn(content).includes(name) && (!templateId || content.templateId === templateId))
    .map((contract) => {
      // A template that can't be found leaves this undefined, and the row then gets an empty
      // template name instead of dropping out.
      const template = templates.find(({ id }) => id === contract.content.templateId);
      const belongsTo = packages.find(({ id }) => id === contract.content.contractPackageId);
      const templateName = englishIfKnown(template?.content.name ?? '');
      return { ...contract, templateName, packageName: belongsTo?.name ?? '' };
    })
    .toReversed();
});

/**
 * The default steps in only where the name is undefined.
 */
const nameIn = ({ name = '' }: ContractRecord['content']) => name;

const open = ({ id }: ContractRecord) => navigate('/Contract/record', { id });

/** The contracts that were drawn up from templates. */
export default function ContractRecordsPage() {
  // The reader stands outside the component, so it is the same function on each render.
  const rows = useRows(read, { conditions: {}, pageSize: 20 });
  const remove = async (contract: ContractRecord) => {
    // The time is cut to the minute, which helps to tell contracts of one name apart: '2025-03-04
    // 09:15:27' becomes '2025-03-04 09:15'.
    const number = contract.alteredTime?.slice(0, 16);
    // The deletion is handed over as a callback, so the dispatch is left to the dialog and doesn't
    // happen before the question.
    const isDone = await askToDelete([{ name: nameIn(contract.content), number }], undefined, () =>
      dispatch({ type: 'contractList/deleteContract', payload: contract.id }),
    );
    if (isDone) await rows.ask();
  };
  return (
    <RowsPage<Row>
      name={trStr('合同文本', 'Drawn-up contracts')}
      actions={[adding(drawUp)]}
      search={
        <SearchBoxes
          boxes={[{ name: 'name', label: trStr('合同名称', 'Contract') }]}
          onSearch={(conditions) => rows.ask({ currentPage: 1, conditions })}
        />
      }
      rows={rows}
      nothing={
        <Nothing>
          {rows.isSearched
            ? trStr('没有符合条件的合同', 'No contract fits the search')
            : trStr('还没有合同', 'There are no contracts yet')}
        </Nothing>
      }
      columns={[
        {
          key: 'name',
          title: trStr('合同名称', 'Contract'),
          isFilling: true,
          // An unnamed contract shows its id, so that the link still has a text to click.
          render: (_, row) => (
            <NameLink onClick={() => open(row)}>{englishIfKnown(nameIn(row.content) || row.id)}</NameLink>
          ),
        },
        { key: 'packageName', title: trStr('合同包', 'Package'), width: 280, render: (_, row) => row.packageName },
        { key: 'templateName', title: trStr('合同模板', 'Template'), width: 216, render: (_, row) => row.templateName },
        { key: 'alteredTime', title: trStr('修改日期', 'Changed'), width: 144, render: (_, row) => dayIn(row) },
      ]}
      card={(row) => ({
        name: englishIfKnown(nameIn(row.content) || row.id),
        lines: [{ text: row.packageName || row.templateName, value: dayIn(row) }],
        onTap: () => open(row),
      })}
      operations={(row) => [
        { text: trStr('编辑', 'Edit'), onClick: () => open(row) },
        { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(row) },
      ]}
    />
  );
}

/**
 * A contract without a time of change gives an empty text here, not an error.
 */
const dayIn = ({ alteredTime = '' }: ContractRecord) => alteredTime.slice(0, 10);

/**
 * Templates are fetched before the dialog opens, because its options are built from them once. If
 * that fails, no dialog opens.
 */
async function drawUp(): Promise<void> {
  const templates = await getTemplates();
  const label = { name: trStr('合同名称', 'Name'), template: trStr('合同模板', 'Template') };
  // Carries the new contract from save to onSaved. It belongs to this one call, so a second dialog
  // starts with none.
  let made: ContractRecord | undefined;
  openRecord<{ name: string; templateId: string }>({
    title: trStr('新增合同', 'New contract'),
    size: 'small',
    saveText: trStr('生成', 'Draw up'),
    // The contract is kept only after the dispatch has succeeded. A failure rejects the save and
    // leaves it undefined.
    async save({ name, templateId }, once) {
      made = await dispatch({ type: 'contractList/createContract', name, templateId, once });
    },
    fields: (
      <>
        <Field
          name="templateId"
          label={label.template}
          rules={[{ required: true, message: trPleaseSelect(label.template, label.template) }]}
        >
          <Select
            options={templates.map(({ id, content }) => ({ value: id, label: englishIfKnown(content.name ?? id) }))}
            showSearch
            optionFilterProp="label"
          />
        </Field>
        <Field
          name="name"
          label={label.name}
          rules={[{ required: true, whitespace: true, message: trNotEmpty(label.name, label.name) }]}
        >
          <Input maxLength={100} />
        </Field>
      </>
    ),
    // Opens the new contract only if the action handed one back.
    onSaved: () => made && open(made),
  });
}
