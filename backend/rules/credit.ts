import { isEqual, isUndefined, omitBy } from 'lodash-es';
import type { SignedIn, Store } from '../contract';
import type { CollectionRule, Rules } from '../rules';
import { runningFlowsOf } from '../workflow/limitLife';
import { worksOn } from '../workflow/sight';

/** An application is changed by those who work on it just now. */
const isAt = (user: SignedIn, store: Store, applyId: unknown): boolean =>
  runningFlowsOf(store, applyId).every(({ id }) => worksOn({ store, user }, id));

/** So is what it asks for. */
const takesAsked: CollectionRule['takes'] = ({ content }, user, store) => isAt(user, store, content.formData.applyId);

const isSame = (one: object, other: object) => isEqual(omitBy(one, isUndefined), omitBy(other, isUndefined));

/**
 * Limits come into force by their approval alone, and stay as they were approved. Their amounts move through a service
 * of its own (`services/limitAmounts.ts`).
 */
const takesLimit: CollectionRule['takes'] = ({ id = '', status, content: { formData } }, user, store) => {
  if (status !== 'RELEASE' && runningFlowsOf(store, formData.applyId).length) {
    return isAt(user, store, formData.applyId);
  }
  const inForce = store.find('limit_credit_info_res', id)?.content.formData;
  return inForce ? isSame(formData, inForce) : status !== 'RELEASE';
};

/** What shall move between limits, or within one: whoever wrote it may correct it until it is done. */
const movement: CollectionRule = {
  takes: ({ createdUserId, content }, user) => createdUserId === user.id && !content.formData.isMoved,
};

export const rules: Rules = {
  credit_application: {},
  limit_amend_info: { takes: takesAsked },
  limit_annual_review: {},
  limit_borrow_info: movement,
  limit_credit_approvePost: {},
  limit_credit_authority: { write: ['CRO', 'admin'] },
  limit_credit_info: { customer: 'custId', takes: takesLimit, isKept: ({ status }) => status !== 'NEW' },
  limit_op_contract: { write: ['OP', 'OPTL'] },
  limit_rating_choose: {},
  limit_split_info: movement,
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
