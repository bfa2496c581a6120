/** The guarantees in the form of a limit, or of its amendment: who can give one, what secures it, and their import. */
import { demandItems } from '@/admin/params';
import type { DocumentSchema } from '@/admin/templates/types';
import { releasedParties } from '@/business/customers';
import { type FormValues, whereForm } from '@/core/documents';
import { offer } from '@/core/expressions';
import { freshKey, madeNow } from '@/core/ids';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { accessTo, OPERATION } from '@/engine';
import type { FormPageHandle } from '@/engine/contract';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { FieldProps } from '@/forms/widgets/parts/settings';
import { changeColumn } from '@/lists/columnHelpers';
import type { ListRow, QueryListHandle, StoredQueryCall, WrapColumns } from '@/lists/contract';
import { withCodes } from '@/lists/import/rows';
import type { Guarantee } from '../records';

/** Mortgages and pledges: behind them stand assets. */
const WITH_ASSETS = ['2', '3'];

const guaranteeOf = (row: ListRow): Guarantee => row.content?.formData ?? {};

/** Guarantees with assets open their details; of the others all is in the table. */
export const wrapGuaranteeColumns: WrapColumns = offer((columns, { component: list }) => {
  const open = (row: ListRow) => {
    const { assetsType, guarantorName } = guaranteeOf(row);
    if (!assetsType) return void message.warning(trStr('请维护类型', 'Please choose the kind of assets'));
    if (!guarantorName) {
      const text = trStr('请维护担保人/出质人/抵押人', 'Please choose the guarantor, pledgor or mortgagor');
      return void message.warning(text);
    }
    const opened = { ...row, openModal: true };
    if (accessTo(row, list.state.schema ?? {}, list) === 'edit') list.onModify(opened);
    else list.onDetail(opened);
  };
  return changeColumn(columns, OPERATION, (column) => ({
    ...column,
    render(_, row) {
      if (!WITH_ASSETS.includes(guaranteeOf(row).guaranteeType ?? '')) return null;
      return (
        <button type="button" className="list-link" onClick={() => open(row)}>
          {trStr('明细', 'Details')}
        </button>
      );
    },
  }));
});

/** The list in which the guarantor of a row is chosen, among those that the form has open. */
export interface OpenLists {
  guarantorName?: QueryListHandle;
}

/** Who can give the guarantee of the row. Whoever gives one of its kind already isn't offered again. */
export const guarantorQuery = (lists: OpenLists) =>
  offer((): StoredQueryCall => {
    const list = lists.guarantorName;
    const { formData, parentFormData } = (list?.props.widgetData ?? {}) as Partial<FieldProps>;
    const { guaranteeType = '0', assetsType = '0' } = (formData ?? {}) as Guarantee;
    const { custId = '', ...limit } = parentFormData ?? {};
    const guarantees = (limit.guaranteesAfter ?? limit.guarantees) as readonly Guarantee[] | undefined;
    const isOfKind = (one: Guarantee) =>
      one.guaranteeType === guaranteeType && (guaranteeType === '1' || one.assetsType === assetsType);
    const asked = {
      guaranteeType1: String(Number(guaranteeType) + 1),
      arr: guarantees?.map((one) => (isOfKind(one) ? one.guarantorId : null)) ?? [''],
    };
    const among = (collectionName: string) => ({ serviceName: 'credit', collectionName });
    return list?.queryFormData.custType === 'person'
      ? storedQuery(among('customer_person_info_res'), 'limitBasicInfo-guarantorCostomer', asked)
      : storedQuery(among('customer_basic_info_res'), 'limitBasicInfo-guarantorBPCostomer', {
          ...asked,
          guaranteeType,
          custId,
        });
  });

/** What the template finds as reference data: guarantees of a workbook come behind those that the field has. */
export const importingInto = (field: string, form: () => FormPageHandle | undefined) => ({
  doImportExcel: async (_file: File, rows: readonly FormValues[]) => {
    const schema = form()?.state.schema?.properties?.[field]?.items ?? {};
    const imported = await importedGuarantees(rows, schema);
    return [...((form()?.getFormData()[field] ?? []) as FormValues[]), ...imported];
  },
});

/** Guarantees of a workbook as rows of the form. Those whose guarantor isn't known by name wait for the user's choice. */
export async function importedGuarantees(rows: readonly FormValues[], schema: DocumentSchema): Promise<FormValues[]> {
  const kinds = ['guaranteeType', 'partyKind', 'repledgeType'];
  const items = await Promise.all(kinds.map(demandItems));
  const coded: Guarantee[] = withCodes(rows, schema, Object.fromEntries(kinds.map((kind, at) => [kind, items[at]])));
  const parties = await partiesNamed(coded.flatMap(({ guarantorName }) => guarantorName ?? []));
  const unknown = new Set<string>();
  const start = `${signedInUser().currentUser?.id}_${freshKey()}`;
  const imported = coded.map((row, at) => {
    const id = `${start}${at}`;
    const own = { id, uniqueId: id, _isValidate: true, ...madeNow() };
    const named = parties.filter(
      ({ guarantorName, guarantorType }) =>
        guarantorName === row.guarantorName && (row.guarantorType ?? guarantorType) === guarantorType,
    );
    const [party] = named;
    // Of two customers with the same name nobody knows who is meant.
    if (party && named.length === 1) return { ...row, ...party, ...own };
    if (row.guarantorName) unknown.add(row.guarantorName);
    return { ...row, guarantorName: undefined, ...own };
  });
  if (unknown.size) {
    const names = [...unknown];
    message.warning(
      trStr(
        `请为导入的行选择担保人，未找到：${names.join('、')}`,
        `Please choose the guarantors of: ${names.join(', ')}`,
      ),
    );
  }
  return imported;
}

async function partiesNamed(names: readonly string[]) {
  if (!names.length) return [];
  const found = await releasedParties(whereForm({ custName: names }, 'in'));
  return found.map(({ kind, uniqueId, content: { formData } }) => ({
    guarantorType: kind,
    guarantorId: uniqueId,
    guarantorName: formData.custName,
    guarantorEnglishName: formData.custEnglishName ?? formData.custEngName,
    guarantorCode: formData.custId,
  }));
}
