import { isEqual, omit } from 'lodash-es';
import type { CollectionRule, Rules } from '../rules';

/** A split changes these in the state of the version that is in force; whatever else the history says stays. */
const AMOUNTS = ['totalLimitAmount', 'forfaitingAmount', 'forfaitingAvailableAmount', 'leasingAmount'];

const keepsHistory: CollectionRule['takes'] = ({ id = '', content }, _user, store) => {
  const before = store.find('limit_credit_info_his', id)?.content;
  return isEqual(omit(content.formData, AMOUNTS), omit(before?.formData, AMOUNTS));
};

export const rules: Rules = {
  credit_application: {},
  limit_amend_info: {},
  limit_annual_review: {},
  limit_borrow_info: {},
  limit_credit_approvePost: {},
  limit_credit_authority: { write: ['CRO', 'admin'] },
  // A split changes the limit without a new version.
  limit_credit_info: { customer: 'custId', copies: { 'PUT documents/updateFields': 'staff' } },
  limit_credit_info_his: { customer: 'custId', takes: keepsHistory, remove: 'nobody' },
  limit_op_contract: { write: ['OP', 'OPTL'] },
  limit_rating_choose: {},
  limit_split_info: {},
  limit_annual_approvePost: {},
  limit_annual_choose: {},
  // Whom it concerns is gathered into its released copy, too.
  limit_credit_apply: { copies: { 'PUT documents/updateFields': 'staff' } },
  lpc_waive_info: {},
  paymentApply_Info: {},
  pricing_special_apply: {},
  projectFacting_basic_info: {},
  project_DataList_Info: {},
  project_basic_info: {},
  zx_dcAccount: {},
  zx_dcRelation: {},
};
