/** What contracts must be like before they are saved. */
import type { FormValues } from '@/core/documents';
import { addAmounts } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import { errorMessage, ruleSays } from '@/forms/plugins/saveChecks';

const PARTLY_REPAID = '2';

/**
 * A function, so that the language is looked up when the message is needed and not when the module
 * loads.
 */
const attachmentIsMissing = () => trStr('请上传附件!', 'Please upload an attachment!');

/**
 * The part of the query's result that the payStatus check reads. A field may be missing.
 */
interface Repayment {
  loanNum?: string;
  planDate?: string;
  payStatus?: string;
}

/**
 * Each check gives false where there is nothing to object to. The first argument of refusing sets
 * whether an objection is an error or a warning.
 */
export const beforeSave: Rules['beforeSave'] = {
  /** A single agreement is of the type of its main agreement. */
  checkFactorType: refusing('error', async ({ data, props }, { strict }) => {
    const { factorProtocolId: id } = (props.refData ?? {}) as { factorProtocolId?: string };
    // Without the id of a main agreement, or with business type 0, there is nothing to compare,
    // and no request is made.
    if (data.businessType === '0' || !id) return false;
    const place = { serviceName: 'contract', collectionName: 'contract_factor_main_info' };
    const main = await strict.getDocumentByUniqueId({ ...place, id });
    // A main agreement that isn't found doesn't block the save.
    if (!main || main.content.formData.factorType === data.factorType) return false;
    return trStr(
      '保存失败：商业保理主协议中的保理类型与单个保理协议中的保理类型的值不一致',
      'Not saved: the type of factoring differs from that of the main agreement',
    );
  }),

  /** The copies of a contract are those of its parties, and of the registration where that keeps some. */
  ContractNumVerify: refusing('warning', ({ state, params }) => {
    const { ContractNum, ContractNumPartyA, ContractNumPartyB, ContractNumRegister } = state.currentFormData;
    const { isContractNumRegister } = params as { isContractNumRegister?: unknown };
    // The switch may arrive as true or as 'true', and turning it into a string covers both. If it
    // is off, the registered copies count as 0.
    const registered = String(isContractNumRegister) === 'true' ? ContractNumRegister : 0;
    // With 2 and 3 copies for the parties and 1 registered, the contract needs 6 with the switch
    // on and 5 with it off.
    const copies = addAmounts(ContractNumPartyA, ContractNumPartyB, registered);
    // The stated number goes through addAmounts as well, so both sides have the same form when
    // they are compared strictly.
    return copies !== addAmounts(ContractNum) && ruleSays(params);
  }),

  /** Once there is a contract number, the contract has to be there too. */
  saveAgency: refusing('error', async ({ state }, { isUpload }) => {
    const { contractNumber, fileUploadId } = state.currentFormData;
    // As long as the number is empty, no file is asked for.
    if (isEmptyValue(contractNumber)) return false;
    return !(await isUpload({ fileId: fileUploadId as string })) && attachmentIsMissing();
  }),

  isUploadAcc: refusing('warning', async ({ state }, { isUpload }) => {
    // The rows may stand under either of two field names. Both are read, and one that is missing
    // counts as an empty list.
    const { riskConditionLists, riskConditionList } = state.currentFormData;
    const rows = [riskConditionLists, riskConditionList].flatMap((list) => (list ?? []) as FormValues[]);
    // Only ticked rows need a file, and each row's id serves as the file's id. They are asked
    // about one after another, and the first without a file ends the check.
    for (const { id } of rows.filter(({ check }) => check === '1')) {
      if (!(await isUpload({ fileId: id as string, mark: 'fileUpload' }))) return attachmentIsMissing();
    }
    return false;
  }),

  /** A contract is adjusted from the last repayment on, and not while one is open in part. */
  payStatus: refusing('error', async ({ data: { loanNums, AdjDate } }, { strict }) => {
    // With no loans chosen there are no repayments to respect.
    if (!Array.isArray(loanNums) || !loanNums.length) return false;
    const place = { serviceName: 'contract', collectionName: 'contract_loan_info_res' };
    // The query is named and gets the chosen loans as its parameter. One repayment at most is
    // looked at.
    const last = await strict.getDocumentBySqlCode<Repayment>(
      storedQuery(place, 'payStatus-loanRepayment', { loanNums }),
    );
    if (!last?.payStatus) return false;
    const { loanNum, planDate = '', payStatus } = last;
    // This comes before the date, because a loan repaid in part blocks the adjustment whatever
    // date was entered.
    if (payStatus === PARTLY_REPAID)
      return trStr(
        `所选放款中,放款编号为：${loanNum} 的放款存在部分已还，需要全额还款完成后才可进行合同调整操作！`,
        `The loan ${loanNum} is repaid in part. Contracts are adjusted after a full repayment only!`,
      );
    // The dates are compared as texts, which follows the calendar only if both are written alike
    // with the year first. With '2025-06-15' as the last repayment, '2025-06-01' is refused, while
    // the same day passes.
    return (
      !isEmptyValue(AdjDate) &&
      planDate > String(AdjDate) &&
      trStr(
        `调整日期应大于等于已结清的最后一期还款日${planDate}！`,
        `The adjustment must not be before the last settled repayment on ${planDate}!`,
      )
    );
  }),
};

/**
 * Only the check of copies has settings here. Its switch decides whether the registered copies
 * count.
 */
export const settings: RuleSettings = {
  beforeSave: {
    ContractNumVerify: {
      'params.isContractNumRegister': { kind: 'switch', label: ['计入登记份数', 'Counts registered copies'] },
      'params.errorMessage': errorMessage,
    },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    checkFactorType: ['协议类型与主协议一致', "Agreement is of its main one's type"],
    ContractNumVerify: ['合同份数相符', 'Copies of a contract add up'],
    saveAgency: ['已填合同编号时须上传合同', 'Numbered contract is there'],
    isUploadAcc: ['必传附件已上传', 'Required files are there'],
    payStatus: ['合同可以调整', 'Contract can be adjusted'],
  },
};
