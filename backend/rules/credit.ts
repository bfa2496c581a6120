import { isEqual, isUndefined, omit, omitBy } from 'lodash-es';
import { subtractAmounts } from '@/core/money';
import type { SignedIn, Store } from '../contract';
import type { CollectionRule, Rules } from '../rules';
import { runningFlowsOf } from '../workflow/limitLife';
import { worksOn } from '../workflow/sight';

/** An application is changed by those who work on it just now. */
const isAt = (user: SignedIn, store: Store, applyId: unknown): boolean =>
  runningFlowsOf(store, applyId).every(({ id }) => worksOn({ store, user }, id));

/** So is what it asks for. */
const takesAsked: CollectionRule['takes'] = ({ content }, user, store) => isAt(user, store, content.formData.applyId);

/** What splits and borrowings change. */
const AMOUNTS = ['totalLimitAmount', 'borrowAmount', 'forfaitingAmount', 'forfaitingAvailableAmount', 'leasingAmount'];

type Fields = Record<string, unknown>;
const restOf = (limit: Fields) => omitBy(omit(limit, AMOUNTS), isUndefined);
const approvedIn = ({ totalLimitAmount, borrowAmount }: Fields) => subtractAmounts(totalLimitAmount, borrowAmount);
const isAsApproved = (limit: Fields, before: Fields): boolean =>
  isEqual(restOf(limit), restOf(before)) && approvedIn(limit) === approvedIn(before);

/** A split changes amounts in the state of the version that is in force; whatever else the history says stays. */
const keepsHistory: CollectionRule['takes'] = ({ id = '', content }, _user, store) => {
  const before = store.find('limit_credit_info_his', id);
  return isAsApproved(content.formData, before?.content.formData ?? {});
};

/**
 * Limits come into force by their approval alone. From then on a split moves amounts within them, and a borrowing between
 * them: what was approved stays as it is.
 */
const takesLimit: CollectionRule['takes'] = ({ id = '', status, content: { formData } }, user, store) => {
  if (status !== 'RELEASE' && runningFlowsOf(store, formData.applyId).length) {
    return isAt(user, store, formData.applyId);
  }
  const inForce = store.find('limit_credit_info_res', id)?.content.formData;
  if (!inForce) return status !== 'RELEASE';
  return isAsApproved(formData, inForce);
};

export const rules: Rules = {
  credit_application: {},
  limit_amend_info: { takes: takesAsked },
  limit_annual_review: {},
  limit_borrow_info: {},
  limit_credit_approvePost: {},
  limit_credit_authority: { write: ['CRO', 'admin'] },
  // A split changes the limit without a new version.
  limit_credit_info: {
    customer: 'custId',
    copies: { 'PUT documents/updateFields': 'staff' },
    takes: takesLimit,
    isKept: ({ status }) => status !== 'NEW',
  },
  limit_credit_info_his: { customer: 'custId', takes: keepsHistory, remove: 'nobody' },
  limit_op_contract: { write: ['OP', 'OPTL'] },
  limit_rating_choose: {},
  limit_split_info: {},
  limit_annual_approvePost: {},
  limit_annual_choose: {},
  // Whom it concerns is gathered into its released copy, too.
  limit_credit_apply: {
    copies: { 'PUT documents/updateFields': 'staff' },
    takes: ({ id }, user, store) => isAt(user, store, id),
    isKept: ({ status }) => status !== 'NEW',
  },
  lpc_waive_info: {},
  paymentApply_Info: {},
  pricing_special_apply: {},
  projectFacting_basic_info: {},
  project_DataList_Info: {},
  project_basic_info: {},
  zx_dcAccount: {},
  zx_dcRelation: {},
};
