/** Processors of the limit form: totals over the limits of one application, ratings, and what follows from the flow. */
import { createQuotationBylimitId } from '@/business/schedules';
import { whereForm } from '@/core/documents';
import { addAmounts, readAmount, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { orTold } from '@/engine/rules/answers';
import { changeDocument } from '@/engine/rules/changeDocument';
import type { PluginServices, ProcessorCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';
import { FLOW, LIMIT, type Limit } from '../records';
import { type ResolvedDeal, resolutionTemplate } from '../resolutions';

const flowOf = ({ taskGuideData }: ProcessorCall): string | undefined =>
  (taskGuideData as { processDefinitionId?: string } | undefined)?.processDefinitionId;

interface Audited {
  uniqueId?: string;
  commitId?: string;
  content?: { formData?: { limitCreditUniqueId?: string; limitCreditCommitId?: string } };
}
const auditedOf = (call: ProcessorCall) => ((call as { auditFormData?: Audited }).auditFormData ?? {}) as Audited;

/** The other limits of the same application; nothing when the server could not be asked, which the user is told. */
async function othersOf(call: ProcessorCall, services: PluginServices): Promise<Limit[] | undefined> {
  const { applyId } = call.formData;
  // Without an application id the answer is an empty list, which callers can tell apart from
  // undefined, the sign of a failed search.
  if (isEmptyValue(applyId)) return [];
  const payLoad = { ...LIMIT, searchFactors: whereForm({ applyId }) };
  const limits = await orTold(services.strict.getDocumentsByCondition({ payLoad }), services);
  // The form's own limit is left out because its stored amount may be outdated; callers add the
  // value now in the form instead.
  const own = auditedOf(call).uniqueId;
  return limits?.filter(({ uniqueId }) => uniqueId !== own).map(({ content }) => content.formData);
}

// ---- ratings

/** The scale has no plain "4" to "8". Below "9" there is nothing but "10". */
const SCALE = ['1', '2+', '2', '2-', '3+', '3', '3-', '4+', '4-', '5+', '5-', '6+', '6-', '7+', '7-', '8+', '8-', '9'];
/**
 * Scores above 30 are cut off to "10" even when they aren't whole; whole ones from 19 to 30 end at
 * "10" through the fallback in ratingOf.
 */
const WORST = 30;

/**
 * Scores count from 1: "5-" is 11, "9" is 18 and "10" is 19. A text outside the scale gives 0.
 */
const scoreOf = (rating: string) => (rating === '10' ? SCALE.length + 1 : SCALE.indexOf(rating) + 1);
/**
 * The inverse of scoreOf, with scores below 1 held at "1". A fraction between the bounds, such as
 * 11.5, has no rating and gives 0.
 */
function ratingOf(score: number): string | number {
  if (score < 1) return '1';
  if (score > WORST) return '10';
  return Number.isInteger(score) ? (SCALE[score - 1] ?? '10') : 0;
}

/** The flows with electronic signatures, and the flag that shows their list. */
const SIGNED: Readonly<Record<string, string>> = {
  'gradationDeliverApprovall:gradationDeliverApprovall': 'show',
  'drawdown:drawdown': 'showElectronicSignatureList',
  'SupplementaryAgreement:SupplementaryAgreement': 'showElectronicSignatureList',
};

export const linkCalc: Rules['linkCalc'] = {
  // Undefined when the search failed and also when no other limit exists; only a second limit
  // makes a total. A change to '100' beside another limit of 200 gives 300.
  async sumApplyTotalLimit(call, services) {
    const others = await othersOf(call, services);
    if (!others?.length) return undefined;
    return addAmounts(
      sumOf(others, ({ totalLimitAmount }) => totalLimitAmount),
      call.changedValue,
    );
  },

  async sumLimitAmountByFlow(call, services) {
    const others = await othersOf(call, services);
    if (!others) return undefined;
    const { totalLimitAmountLast, borrowAmount } = call.formData;
    const isAddition = flowOf(call) === FLOW.addition;
    // An addition keeps the last total even for a single limit: 400 + 100 = 500. Other flows count
    // the borrowed amount only beside other limits: 100 alone, but 200 + 100 + 7 = 307 with one of
    // 200.
    const kept = isAddition ? totalLimitAmountLast : others.length ? borrowAmount : 0;
    return addAmounts(
      sumOf(others, ({ totalLimitAmount }) => totalLimitAmount),
      call.changedValue,
      kept,
    );
  },

  async sumApplyLimitAmountAdd(call, services) {
    // A failed search stays undefined, whereas an application with no other limits gives just the
    // changed amount.
    const others = (await othersOf(call, services)) as { applyLimitAmountAdd?: unknown }[] | undefined;
    return (
      others &&
      addAmounts(
        sumOf(others, ({ applyLimitAmountAdd }) => applyLimitAmountAdd),
        call.changedValue,
      )
    );
  },

  /** The overview keeps its row of totals by itself. */
  limitOverviewTotal: () => undefined,

  obligorRatingSteps({ formData: { preliminaryObligorRating, steps, Steps } }) {
    // Without a rating the count starts at "5-". The steps may be in either field and both are
    // added: 11 + 2 = 13, which is "6-", while 11 - 12 = -1 is held at "1".
    const score = addAmounts(scoreOf(String(preliminaryObligorRating || '5-')), steps, Steps);
    const rating = ratingOf(score);
    // Four answers in a fixed order, with the score second and the rating in the other places.
    return [rating, score, rating, rating];
  },

  riskLimitRatio({ changedValue, formData: { internalRiskLimit, sellTarget } }) {
    const divisor = readAmount(changedValue);
    // There is no ratio without a target, a limit and a divisor; this also keeps the division
    // below from meeting 0.
    if (!readAmount(sellTarget) || !divisor || isEmptyValue(internalRiskLimit)) return 'N/A';
    // Only the part before the colon is kept: '1:3.00' with a target of 500 and a divisor of 200
    // becomes '1:2.50'.
    const [first] = String(internalRiskLimit).split(':');
    return `${first}:${(readAmount(sellTarget) / divisor).toFixed(2)}`;
  },

  /** Of a rating table only the last row is in force. */
  resetEarlierRowStates({ changedValue }) {
    const rows = Array.isArray(changedValue) ? (changedValue as object[]) : [];
    // With one row or none the value goes back untouched. Otherwise all rows but the last are
    // copied with state '0', and the last keeps its state.
    return rows.length > 1
      ? rows.map((row, at) => (at < rows.length - 1 ? { ...row, state: '0' } : row))
      : changedValue;
  },

  signatureListByFlow(call) {
    // Flows outside the table leave the document alone.
    const flag = SIGNED[flowOf(call) ?? ''];
    if (!flag) return undefined;
    const { params, formData, parentFormData = {} } = call;
    const { signatureMethod = '', custType = '' } = (params ?? {}) as Record<string, string>;
    const rows = (parentFormData.electronicSignatureList ?? []) as object[];
    const isSigned = formData[signatureMethod] === '1';
    const details = isSigned
      ? { signatureType: '', signatureOder: 'QN', signaturePageNumber: '' }
      : { signatureType: '--', signatureOder: 'QN', signaturePageNumber: ' ' };
    // For any other kind of party the flag and the rows keep their present values.
    const isOwn = formData[custType] === 'BLGS';
    return changeDocument(call, 'signatureListByFlow', 0, () => ({
      [flag]: isOwn ? (isSigned ? 'yes' : 'no') : parentFormData[flag],
      electronicSignatureList: isOwn ? rows.map((row) => ({ ...row, ...details })) : rows,
    }));
  },

  /** The rent service copies the chosen quotation for the limit, from which the return on equity is computed. */
  async triggerRoeQuotation(call, services) {
    const { uniqueId, commitId, content } = auditedOf(call);
    const isAmendment = flowOf(call) === FLOW.amendment;
    const { limitCreditUniqueId, limitCreditCommitId } = content?.formData ?? {};
    // An amendment has the quotation copied for the limit it amends, so the pair of ids comes from
    // its content; otherwise the ids are the document's own.
    const [id, version] = isAmendment ? [limitCreditUniqueId, limitCreditCommitId] : [uniqueId, commitId];
    const quotation = call.formData.pricingUniqueId || call.formData.pricingUniqueId0;
    if (quotation && id && version) {
      await createQuotationBylimitId({ quotationId: String(quotation), id, commitId: version });
    }
    services.message.warning(trStr('请先保存，再测算ROE!', 'Please save it first and calculate roe!'));
  },

  decisionTemplateCode(call) {
    const ContractTemplate = resolutionTemplate(call.changedValue, call.refData as ResolvedDeal | undefined);
    return changeDocument(call, 'decisionTemplateCode', 1000, () => ({ ContractTemplate }));
  },
};

export const settings: RuleSettings = {
  linkCalc: {
    signatureListByFlow: {
      'params.signatureMethod': field('签署方式字段', 'Field with the method'),
      'params.custType': field('客户类型字段', 'Field with the kind of party'),
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    sumApplyTotalLimit: ['申请额度合计', 'Total of the application'],
    sumLimitAmountByFlow: ['按流程合计额度', 'Total by the process'],
    sumApplyLimitAmountAdd: ['增额合计', 'Total that is added'],
    limitOverviewTotal: ['额度概览合计', 'Total of the overview'],
    obligorRatingSteps: ['评级调整', 'Rating after its steps'],
    riskLimitRatio: ['风险限额比例', 'Ratio of the risk limit'],
    resetEarlierRowStates: ['仅最后一行有效', 'Only the last row counts'],
    signatureListByFlow: ['按流程带出签署列表', 'Signatures by the process'],
    triggerRoeQuotation: ['生成额度报价', 'Copies the quotation of a limit'],
    decisionTemplateCode: ['决议模板', 'Template of a resolution'],
  },
};
