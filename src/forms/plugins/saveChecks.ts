/** What a document must be like before it is saved, by its own fields and by the documents that it is about. */
import dayjs, { type DateLike } from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { addAmounts, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { refusing } from '@/engine/rules/refusing';
import type { Setting } from '@/engine/settings';

const ruleSays = (params: unknown) => trStr((params as { errorMessage?: string }).errorMessage) ?? '';
const named = (params: unknown, data: FormValues) => data[(params as { fieldName: string }).fieldName];

const PROJECT_APPROVAL = 'projectApprovalFactor:projectApprovalFactor';
const PARTLY_REPAID = '2';

const attachmentIsMissing = () => trStr('请上传附件!', 'Please upload an attachment!');

interface Repayment {
  loanNum?: string;
  planDate?: string;
  payStatus?: string;
}

export const beforeSave: Rules['beforeSave'] = {
  /** A single agreement is of the type of its main agreement. */
  checkFactorType: refusing('error', async ({ data, props }, { strict }) => {
    const { factorProtocolId: id } = (props.refData ?? {}) as { factorProtocolId?: string };
    if (data.businessType === '0' || !id) return false;
    const place = { serviceName: 'contract', collectionName: 'contract_factor_main_info' };
    const main = await strict.getDocumentByUniqueId({ ...place, id });
    if (!main || main.content.formData.factorType === data.factorType) return false;
    return trStr(
      '保存失败：商业保理主协议中的保理类型与单个保理协议中的保理类型的值不一致',
      'Not saved: the type of factoring differs from that of the main agreement',
    );
  }),

  /** During the approval of a project a date may not have passed. */
  dateCompare: refusing('warning', ({ data, params, props }, { taskGuide, businessDate }) => {
    const date = named(params, data);
    if (taskGuide().getProcDefId({ props }) !== PROJECT_APPROVAL || isEmptyValue(date)) return false;
    return dayjs(date as DateLike).isBefore(businessDate(), 'day') && ruleSays(params);
  }),

  /** What the customers of a shared limit borrow, with what the limit holds besides leasing. */
  borrowSumLimit: refusing('warning', ({ data }) => {
    const { maxAmount, shareCustomers, totalLimitAmount, leasingAmount } = data;
    if (isEmptyValue(maxAmount)) return false;
    const borrowed = sumOf((shareCustomers ?? []) as FormValues[], ({ borrowAmount }) => borrowAmount);
    const sum = addAmounts(borrowed, subtractAmounts(totalLimitAmount, leasingAmount));
    return sum > readAmount(maxAmount) && `${trStr('保理额度总额大于限额', 'The factoring limits exceed the limit')}!`;
  }),

  checkSplit: refusing('error', ({ state }) => {
    const { totalLimitAmount, totalLimitAmountNew } = state.currentFormData;
    if (addAmounts(totalLimitAmountNew) === addAmounts(totalLimitAmount)) return false;
    const differs = 'The factoring and the short-term limit after the split differ from the total limit';
    return `${trStr('拆分后保理额度+拆分后短融额度不等于借调后额度总额', differs)}!`;
  }),

  /** The copies of a contract are those of its parties, and of the registration where that keeps some. */
  ContractNumVerify: refusing('warning', ({ state, params }) => {
    const { ContractNum, ContractNumPartyA, ContractNumPartyB, ContractNumRegister } = state.currentFormData;
    const { isContractNumRegister } = params as { isContractNumRegister?: unknown };
    const registered = String(isContractNumRegister) === 'true' ? ContractNumRegister : 0;
    const copies = addAmounts(ContractNumPartyA, ContractNumPartyB, registered);
    return copies !== addAmounts(ContractNum) && ruleSays(params);
  }),

  whetherCurrentUser: refusing(
    'warning',
    ({ data: { primaryMG, assistMG } }) =>
      !isEmptyValue(primaryMG) &&
      primaryMG === assistMG &&
      trStr('主办经理与协办经理不能相同！', 'The two managers must be different persons!'),
  ),

  checkListLength: refusing('error', ({ data, params }) => {
    const value = named(params, data);
    return (Array.isArray(value) ? !value.length : !value) && ruleSays(params);
  }),

  /** Once there is a contract number, the contract has to be there too. */
  saveAgency: refusing('error', async ({ state }, { isUpload }) => {
    const { contractNumber, fileUploadId } = state.currentFormData;
    if (isEmptyValue(contractNumber)) return false;
    return !(await isUpload({ fileId: fileUploadId as string })) && attachmentIsMissing();
  }),

  isUploadAcc: refusing('warning', async ({ state }, { isUpload }) => {
    const { riskConditionLists, riskConditionList } = state.currentFormData;
    const rows = [riskConditionLists, riskConditionList].flatMap((list) => (list ?? []) as FormValues[]);
    for (const { id } of rows.filter(({ check }) => check === '1')) {
      if (!(await isUpload({ fileId: id as string, mark: 'fileUpload' }))) return attachmentIsMissing();
    }
    return false;
  }),

  /** A contract is adjusted from the last repayment on, and not while one is open in part. */
  payStatus: refusing('error', async ({ data: { loanNums, AdjDate } }, { strict }) => {
    if (!Array.isArray(loanNums) || !loanNums.length) return false;
    const place = { serviceName: 'contract', collectionName: 'contract_loan_info_res' };
    const last = await strict.getDocumentBySqlCode<Repayment>(
      storedQuery(place, 'payStatus-loanRepayment', { loanNums }),
    );
    if (!last?.payStatus) return false;
    const { loanNum, planDate = '', payStatus } = last;
    if (payStatus === PARTLY_REPAID)
      return trStr(
        `所选放款中,放款编号为：${loanNum} 的放款存在部分已还，需要全额还款完成后才可进行合同调整操作！`,
        `The loan ${loanNum} is repaid in part. Contracts are adjusted after a full repayment only!`,
      );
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

const errorMessage: Setting = { kind: 'text', label: ['提示', 'Message'] };
const fieldName: Setting = { kind: 'field', label: ['字段', 'Field'] };

export const settings: RuleSettings = {
  beforeSave: {
    dateCompare: { 'params.fieldName': fieldName, 'params.errorMessage': errorMessage },
    checkListLength: { 'params.fieldName': fieldName, 'params.errorMessage': errorMessage },
    ContractNumVerify: {
      'params.isContractNumRegister': { kind: 'switch', label: ['计入登记份数', 'Counts registered copies'] },
      'params.errorMessage': errorMessage,
    },
  },
};

export const titles: RuleTitles = {
  beforeSave: {
    checkFactorType: ['协议类型与主协议一致', "Agreement is of its main one's type"],
    dateCompare: ['审批中日期未过期', "Date hasn't passed during the approval"],
    borrowSumLimit: ['共享额度的借用合计', 'Borrowed of a shared limit'],
    checkSplit: ['额度拆分合计', 'Total of a split limit'],
    ContractNumVerify: ['合同份数相符', 'Copies of a contract add up'],
    whetherCurrentUser: ['主办与协办经理不同', 'Two different managers'],
    checkListLength: ['列表不为空', 'List has rows'],
    saveAgency: ['已填合同编号时须上传合同', 'Numbered contract is there'],
    isUploadAcc: ['必传附件已上传', 'Required files are there'],
    payStatus: ['合同可以调整', 'Contract can be adjusted'],
  },
};
