/** What a lawsuit costs and brings in. */
import type { strict as documents } from '@/core/documents';
import { addAmounts, readAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import { changeDocument } from '@/engine/rules/changeDocument';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { Aliases, ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import { AGENCIES, COMPROMISES } from '../records';

type Names = Readonly<Record<string, string>>;

/** The stage for which a law firm is engaged. */
const STAGE = { lawsuit: '1', enforcement: '2' } as const;
/** How a debt is settled: "4" is a part of "1". */
const WAY = { whole: '1', part: '4' } as const;

export const linkCalc: Rules['linkCalc'] = {
  /** A firm that has worked on this debtor before gets another price. */
  async litigationAgencyFee(call, { strict }) {
    // The order is fixed by agencyFees: first the fee of the lawsuit, then that of the
    // preservation. A price that is undefined, null or '' becomes 0 before it is read, so a form
    // without terms gets 0 and 0.
    const [lawsuitAgencyFee, securityAgencyFee] = (await agencyFees(call, strict)).map((fee) => readAmount(fee || 0));
    await changeDocument(call, 'litigationAgencyFee', 0, () => ({ lawsuitAgencyFee, securityAgencyFee }));
    return undefined;
  },

  executionTotalAmount({ params, formData }) {
    const names = ['applyExecuteObjectCapital', 'applyExecuteObjectInterest', 'executionFee', 'legalExpenses'];
    // The params hold names of fields, not amounts: with params.executionFee set to 'fee',
    // formData.fee is added.
    return addAmounts(...names.map((name) => formData[(params as Names)[name] ?? '']));
  },

  sumCompensationAmount(call) {
    const { changedValue, formData } = call;
    // The row with the form's own uniqueId stays out of the sum: of rows 'a' with 100 and 'b' with
    // 50, a form 'b' gets 100.
    const others = listIn(changedValue).filter(({ uniqueId }) => uniqueId !== formData.uniqueId);
    const compensationAmount = sumOf(others, 'compensationAmount');
    return changeDocument(call, 'sumCompensationAmount', 1000, () => ({ compensationAmount }));
  },

  async compromiseAmountSum({ params, formData }, { strict }) {
    const { litigationUniqueId = '', waysOfResslution = '' } = params as Names;
    // Any other way returns before documents are read. A part must not sum up its siblings.
    if (formData[waysOfResslution] !== WAY.whole) return undefined;
    // Two steps lead to the case: the setting names the field, and the field holds the id. With
    // the setting 'case' and formData.case 'case5', settlements of 'case5' are read.
    const ofCase = { litigationUniqueId: String(formData[litigationUniqueId] ?? '') };
    const settlements = await strict.getDocuments({ ...COMPROMISES, condition: ofCase });
    const parts = settlements.filter(({ content }) => content.formData.waysOfResslution === WAY.part);
    return sumOf(parts, ({ content }) => content.formData.causeOfBankruptcy);
  },
};

/**
 * Chooses a pair of prices, first by stage and then by what the firm did before. Enforcement and
 * unknown stages are answered without a query; a lawsuit needs one query for a new firm and two
 * for one that has worked on the debtor.
 */
async function agencyFees({ formData, refData, auditFormData }: ProcessorCall, strict: typeof documents) {
  const { litigiousStage, vendorID, eachCost, preserveCost, secondCost, secondCostRatio, restartTheCost } = formData;
  if (litigiousStage === STAGE.enforcement) return [secondCostRatio, secondCostRatio];
  if (litigiousStage !== STAGE.lawsuit) return [0, 0];
  const { debtorUniqueId, singleFactorProtocolCode } = refData ?? {};
  const engagements = await strict.getDocuments({
    ...AGENCIES,
    serviceName: 'archive',
    condition: { debtorUniqueId: String(debtorUniqueId ?? ''), vendorID: String(vendorID ?? '') },
  });
  // The record being edited may already be stored and would otherwise count as an earlier
  // engagement, raising the question of a second price on each change.
  const hasWorked = engagements.some(({ uniqueId }) => uniqueId !== auditFormData?.uniqueId);
  if (!hasWorked) return [eachCost, preserveCost];
  const values = { debtorUniqueId, vendorID, singleFactorProtocolCode };
  // Asked only when another engagement exists. Just the first row counts, and if there is none,
  // secondCost applies.
  const [earlier] = await strict.getDocumentsBySqlCodeAndNotPage<{ caseOver?: string }>(
    storedQuery(AGENCIES, 'agencyFee', values),
  );
  const again = earlier?.caseOver === '01' ? restartTheCost : secondCost;
  return [again, again];
}

/**
 * Lets the rule name lawsuitAgencyFee lead to litigationAgencyFee, which sets both fees.
 */
export const aliases: Aliases = { linkCalc: { lawsuitAgencyFee: 'litigationAgencyFee' } };

/**
 * The part of a key after "params." must match the name that the method reads from its params, or
 * the chosen field isn't found.
 */
export const settings: RuleSettings = {
  linkCalc: {
    executionTotalAmount: {
      'params.applyExecuteObjectCapital': field('申请执行本金字段', 'Field with the principal'),
      'params.applyExecuteObjectInterest': field('申请执行利息字段', 'Field with the interest'),
      'params.executionFee': field('执行费字段', 'Field with the fee of enforcement'),
      'params.legalExpenses': field('诉讼费字段', 'Field with the legal expenses'),
    },
    compromiseAmountSum: {
      'params.litigationUniqueId': field('案件字段', 'Field with the case'),
      'params.waysOfResslution': field('和解方式字段', 'Field with the way of settlement'),
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    litigationAgencyFee: ['律师代理费', "Lawyers' fees"],
    executionTotalAmount: ['申请执行总额', 'Total of an enforcement'],
    sumCompensationAmount: ['受偿金额合计', 'Compensation in all'],
    compromiseAmountSum: ['和解金额合计', 'Settlements in all'],
  },
};
