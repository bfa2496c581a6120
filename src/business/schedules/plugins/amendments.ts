/** The lists that a change after funding is about come and go with its kinds. */
import type { FormValues } from '@/core/documents';
import { listIn } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { asksFor, CHANGE } from '../loanChanges';

const LIMITS = { serviceName: 'archive', collectionName: 'limit_credit_info_res' };

export const linkCalc: Rules['linkCalc'] = {
  postLoanAmendLists(call, { strict }) {
    // Read once, when the rule is called. Its applyType still holds the former kinds, while the
    // new ones come from changedValue.
    const before = call.refData?._rootComponent?.getFormData() ?? {};
    const now = { applyType: call.changedValue as string[] | string };
    const isAsked = (kind: string) => asksFor(now, kind);
    const wasAsked = (kind: string) => asksFor(before, kind);
    /** What was entered already stays. */
    const listFrom = async (field: string, query: string): Promise<readonly unknown[]> => {
      // A list with rows is kept and no query is sent; an empty or absent one is filled from the
      // stored query for the customer.
      const own = listIn(before[field]);
      if (own.length) return own;
      return strict.getDocumentsBySqlCodeAndNotPage(storedQuery(LIMITS, query, { custId: before.custId }));
    };
    // Extension and prepayment start from the same query but keep their rows in separate fields.
    const loansIn = (field: string) => listFrom(field, 'postLoanAmendGetPrepaySchedule');

    return changeDocument(call, 'postLoanAmendLists', 0, async () => {
      // Extension and guarantees are handled together because they can be chosen together, and
      // prepayment may join them. Prepayment without them is handled further down.
      if (isAsked(CHANGE.extension) || isAsked(CHANGE.guarantees)) {
        const values: FormValues = {};
        // A kind that was just dropped is still looked up. Going from guarantees to extension thus
        // keeps guaranteeOrg filled, while the return below empties guaranteeChange.
        if (isAsked(CHANGE.guarantees) || wasAsked(CHANGE.guarantees)) {
          const guarantees = await listFrom('guaranteeChange', 'postLoanAmendGetGuarantees');
          Object.assign(values, { guaranteeChange: guarantees, guaranteeOrg: guarantees });
        }
        if (isAsked(CHANGE.extension) || wasAsked(CHANGE.extension)) {
          const loans = await loansIn('extensionSchedule');
          Object.assign(values, { extensionSchedule: loans, extensionScheduleOrg: loans });
        }
        if (isAsked(CHANGE.prepayment)) values.prepaySchedule = await loansIn('prepaySchedule');
        // The empty list is spread last so that it replaces the guarantees loaded above. If
        // guarantees were not chosen before either, the field is left out.
        return isAsked(CHANGE.guarantees)
          ? values
          : { ...values, ...(wasAsked(CHANGE.guarantees) && { guaranteeChange: [] }) };
      }
      if (isAsked(CHANGE.prepayment)) return { prepaySchedule: await loansIn('prepaySchedule'), guaranteeChange: [] };
      // By itself, the kind "other" clears the guarantees; with none of the four kinds there are
      // no values to write.
      return isAsked(CHANGE.other) ? { guaranteeChange: [] } : undefined;
    });
  },
};

/**
 * The name here must match the rule's name in linkCalc.
 */
export const titles: RuleTitles = {
  linkCalc: { postLoanAmendLists: ['按申请类型准备贷后变更清单', 'Lists of a change after funding'] },
};
