/*
 * Lists the guarantee contracts that companies sign for a limit and lets the user pick for each
 * how the company resolves. A choice is written straight to the contract by `choose`, which then
 * queries the list again, so there is no form to save. The added column previews the text that
 * follows from the choice. `CompleteStep` finally checks that no contract is left without a mode.
 * In a read-only unit the modes are plain text.
 */
import { Alert, Select } from 'antd';
import { useMemo } from 'react';
import { paramUtil } from '@/admin/params';
import { modesFor } from '@/business/credit';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { formFields, strict, where } from '@/core/documents';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn, ListHandle, ListRow, WrapColumns } from '@/lists/contract';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { previewText } from '../../rows/previewText';
import { textFor } from '../../rows/texts';
import { type AccessoryContract, CONTRACT, modeOf } from '../contracts';

/** How each company resolves to stand in for a limit decides what it signs. */
export default function GuaranteeDecisionPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const modes = useLookUp('modeOfResolution', () => paramUtil.get('modeOfResolution'));
  const businessType = context.value?.businessType;
  // The same array is kept until the place or the kind of business changes, so the list isn't
  // given new columns with each render.
  const appended = useMemo(() => [previewColumn(place, businessType)], [place, businessType]);
  const contractListUniqueId = context.value && String(context.value.contractListUniqueId);
  // Guarantees ("1") made with companies ("BP"). The notice, the list and the final check share
  // this condition, so that they speak of the same contracts.
  const condition = { contractListUniqueId, contractType: '1', customerType: 'BP' };
  const companies = useLookUp(contractListUniqueId, () => strict.getDocuments({ ...CONTRACT, condition }));
  // The context comes first: only when it is there can the modes be what is still awaited.
  if (!context.value || !modes.value) return <Unanswered {...(context.value ? modes : context)} />;
  const items = modes.value;
  // The business type limits what can be chosen, but names are displayed from all `items`, so a
  // saved mode that is no longer offered can still be looked up by name.
  const offered = modesFor(businessType);
  const options = items
    .filter(({ name }) => offered.includes(name))
    .map(({ name }) => ({ value: name, label: paramUtil.display(items, name) }));

  // Only the column of the guarantors is replaced; the others pass through unchanged. `component`
  // is the handle of the list, which `choose` needs to query it again.
  const withModes: WrapColumns = (columns, { component }) =>
    columns.map((column): ListColumn => {
      if (column.key !== 'enterpriseGuaranteeList') return column;
      const render = (_: unknown, row: ListRow) => {
        const contract = row.content?.formData as AccessoryContract;
        // `modeOf` reads the first entry of the guarantor list, which is enough because `choose`
        // writes the same mode into each entry.
        if (isReadonly) return paramUtil.display(items, modeOf(contract));
        return (
          <Select
            aria-label={trStr('决议方式', 'Resolved by')}
            size="small"
            style={{ width: '100%' }}
            value={modeOf(contract) || undefined}
            options={options}
            placeholder={trStr('请选择', 'Please choose')}
            onChange={(mode) => void choose(row, mode, component).catch(tellFailure)}
          />
        );
      };
      return { ...column, sorter: false, render };
    });
  return (
    <>
      {!isReadonly && companies.value?.length === 0 && (
        <Alert
          banner
          type="info"
          title={trStr(
            '没有企业担保人，无需决议，直接完成此步骤即可',
            'No company stands in for the limit, so nothing has to be resolved: just complete this step',
          )}
        />
      )}
      <Section>
        <SubDocumentList
          code="guaranteeDecision"
          serviceName="contract"
          condition={condition}
          wrapColumns={withModes}
          appendColumns={appended}
          noAddButton
          noRemoveButton
          hideOperationColumn
          readonlyPage={isReadonly}
          {...guide}
        />
      </Section>
      <CompleteStep
        place={place}
        check={async () => {
          // The contracts are read afresh, since `companies` was looked up earlier and is not
          // renewed after a choice. If there are none, `find` returns undefined and nothing is
          // objected to, in keeping with the notice above.
          const contracts = await strict.getDocuments({ ...CONTRACT, condition });
          const missing = contracts.find(({ content }) => !modeOf(content.formData));
          const name = missing?.content.formData.traderDisplay;
          return missing && trStr(`请选择${name}的决议方式`, `Please choose how ${name} resolves`);
        }}
      />
    </>
  );
}

async function choose({ id = '', content }: ListRow, modeOfResolution: string, list: ListHandle): Promise<void> {
  // A contract without this list starts with one empty entry, so that the mode has somewhere to
  // go: choosing "x" gives [{ modeOfResolution: "x" }].
  const { enterpriseGuaranteeList = [{}] } = (content?.formData ?? {}) as AccessoryContract;
  // The whole list is written back, so each entry is copied with its guarantor's id and name; with
  // the mode alone they would be lost.
  const changed = enterpriseGuaranteeList.map((one) => ({ ...one, modeOfResolution }));
  await strict.updateFields({
    ...CONTRACT,
    searchFactors: where({ uniqueId: id }),
    fieldFactors: formFields({ enterpriseGuaranteeList: changed }),
  });
  // The selection shows what the row says, so it takes on the new mode only through this query. If
  // the update fails, the query is skipped and the caller's `catch` tells the failure.
  await list.onQuery();
}

/** What the company signs, once it is known how it resolves. */
const previewColumn = (place: UnitPlace, businessType: unknown): ListColumn => ({
  key: 'flieUpLoad',
  title: trStr('决议文件', 'Document'),
  width: 130,
  sorter: false,
  // The row's own id serves as the contract's id here, as the rows are the contracts themselves.
  // Where `textFor` finds no text, the cell stays empty.
  render(_, { id, content }) {
    const contract = content?.formData as AccessoryContract;
    const written = textFor({ contractId: id, contractType: contract.contractType }, contract, { businessType });
    return written ? (
      <BusyButton type="link" size="small" onClick={() => previewText(written, place, contract.accessoryCode)}>
        {trStr('合同预览', 'Preview')}
      </BusyButton>
    ) : null;
  },
});
