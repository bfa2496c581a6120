/*
 * Lets a step of an approval process give each debtor of an application a discount label. The
 * context of the unit supplies the application and its debtors; with these the page looks up the
 * debtor rows and the labels in force, and hands both to a form document. Before the form is
 * saved, `mayChange` compares the choices with the labels held now. When the document is created,
 * its id goes back into the context and the unit is completed.
 */
import { useMemo } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import type { BusinessDocument } from '@/core/documents';
import { offer } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, WidgetProps } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { checkChangeList, getDiscountLabelMapping } from '../discountLabelFunctions';
import { type DebtorRow, debtorsOf, labelsToGive, optionsFor } from '../distribution';
import type { LabelCustomer } from '../records';

/** Which debtors of an application get a discount label with its approval. */
export default function DiscountLabelDistributionPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext, complete } = useUnit(place);
  const { applyId, custIdList = '', checkDiscountLabelId: id } = (context.value ?? {}) as Record<string, string>;
  // The key holds both the application and its debtors, so a change in either one asks again. It
  // stays empty until the context has an `applyId`.
  const known = useLookUp(applyId && `${applyId} ${custIdList}`, async () => {
    const [debtors, labels] = await Promise.all([debtorsOf(applyId ?? '', custIdList), labelsToGive()]);
    return { debtors, labels };
  });
  const { labels, debtors } = known.value ?? {};
  // Built again only when the labels change. The form calls the function for a row, and the row's
  // `debtorId` decides which labels are offered.
  const refData = useMemo(() => {
    const labelsOfDebtor = offer(({ props }: { props: WidgetProps }) =>
      optionsFor(labels ?? [], String(props.formData.debtorId)),
    );
    return { labelsOfDebtor };
  }, [labels]);
  // A context that has arrived without an application gets its own message; this has to come
  // before the display for answers still awaited.
  if (context.value && !applyId) {
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process has no data. Please contact the administrator!')}
      </Nothing>
    );
  }
  // If the context itself failed, its failure is shown, since the look-up that depends on it has
  // nothing to tell.
  if (!debtors) return <Unanswered {...(context.hasFailed ? context : known)} />;
  // A reader needs a stored distribution, an editor needs debtors. A reader with an id still sees
  // the document even if no debtor is found today.
  if (isReadonly ? !id : !debtors.length) {
    return <Nothing>{trStr('本次授信没有分配折扣标签', 'No discount labels were given with this credit')}</Nothing>;
  }
  return (
    <SysDocument
      key={id}
      code="distributionDLabel"
      serviceName="rent"
      id={id}
      initFormData={{ distributionList: debtors }}
      // Debtors and their limits may have changed since; what was chosen for them stays.
      onDataInit={({ content }) => {
        // A reader gets the stored rows untouched, as they were when the labels were given.
        if (!isReadonly) content.formData.distributionList = withChoices(debtors, content);
      }}
      appendData={{ applyId }}
      refData={refData}
      readonlyPage={isReadonly}
      validate={mayChange}
      onDataCreate={async ({ id: checkDiscountLabelId }) => {
        // The id must be in the context before the unit is completed: `distributionChecks` finds
        // the document through it and lets everything pass when it is missing.
        await setContext({ checkDiscountLabelId });
        await complete();
      }}
      {...guide}
    />
  );
}

const rowsIn = ({ formData }: BusinessDocument['content']) => (formData.distributionList ?? []) as readonly DebtorRow[];

const withChoices = (debtors: readonly DebtorRow[], before: BusinessDocument['content']): DebtorRow[] =>
  debtors.map((debtor) => {
    // The present debtors decide which rows there are. If A and B were stored with labels and the
    // debtors are now B and C, B keeps its label, C starts without one and A is gone.
    const chosen = rowsIn(before).find(({ debtorId }) => debtorId === debtor.debtorId)?.discountLabelId;
    return { ...debtor, discountLabelId: chosen };
  });

/** Nobody gets another label in the middle of a drawdown. */
async function mayChange(page: FormPageHandle): Promise<boolean> {
  // Rows without a choice drop out, so leaving a debtor empty is not treated as taking its label
  // away.
  const exportList = rowsIn({ formData: page.getFormData() }).flatMap(
    ({ debtorId, discountLabelId }): LabelCustomer[] =>
      discountLabelId ? [{ custId: debtorId, discountLabelId }] : [],
  );
  const mapping = await getDiscountLabelMapping();
  // Only customers who are given a label here are compared; the rest of the mapping has no
  // counterpart in `exportList` and would look like removals.
  const oldExportList = mapping.filter(({ custId }) => exportList.some((one) => one.custId === custId));
  return checkChangeList({ oldExportList, exportList });
}
