import type { CollectionRule, Rules } from '@backend/server/collectionRules';
import type { SignedIn, Store } from '@backend/server/contract';
import { staysWithCustomer } from '@backend/server/customerRights';
import { sameBut } from '@backend/store/sameValues';
import { begun } from '@backend/workflow/begun';
import type { Pages, Written } from '@backend/workflow/definition';
import { mayFollow, worksOn } from '@backend/workflow/sight';
import { omit } from 'lodash-es';
import { AMENDED_KINDS, ROE, ROE0 } from '@/business/credit/records';
import { FILLED } from '@/business/credit/reporting/reportParts';
import type { FormValues } from '@/core/documents/types';
import { flowsOf, runningFlowsOf } from '../limitLife';
import { isBarred, type WrittenOnLimit } from '../limitReports';

/** An application is changed by those who work on it just now; of pages, by those who fill in one of them. */
const isAt = (user: SignedIn, store: Store, applyId: unknown, pages?: readonly string[]): boolean =>
  flowsOf(store, applyId).every(({ id }) => worksOn({ store, user }, id, pages));

/** Before its process knows an application, somebody else could write there what its analyst finds then. */
const filledIn = (pages: Pages): CollectionRule => ({
  takes: ({ content: { formData } }, user, store) =>
    !formData.applyId ||
    (flowsOf(store, formData.applyId).length > 0 && isAt(user, store, formData.applyId, Object.keys(pages))),
  filledIn: { pages, at: ({ content }, store) => runningFlowsOf(store, content.formData.applyId) },
});

/** Somebody who sends an application on has its limits looked at, and priced, once more: these become empty. */
const EMPTIED = ['_isValidate', ...Object.values(ROE), ...Object.values(ROE0)];

const isEmptied = (after: FormValues, before: FormValues): boolean =>
  sameBut(EMPTIED, after, before) && EMPTIED.every((name) => !after[name] || after[name] === before[name]);

/** What an application asks for: it is filled in on this page, and stays with its application. */
function asked(
  collection: string,
  page: string,
  written: Written,
): Required<Pick<CollectionRule, 'takes' | 'isKept' | 'filledIn'>> {
  return {
    filledIn: {
      pages: { [page]: written },
      at: ({ content }, store) => runningFlowsOf(store, content.formData.applyId),
    },
    takes({ id = '', content: { formData } }, user, store) {
      const before = store.find(collection, id)?.content.formData;
      if (before && before.applyId !== formData.applyId) return false;
      const isFollowing = before && isEmptied(formData, before);
      return flowsOf(store, formData.applyId).every(
        (process) =>
          worksOn({ store, user }, process.id, [page]) || (isFollowing && mayFollow({ store, user }, process.id)),
      );
    },
    isKept: ({ status, content }, user, store) =>
      status !== 'NEW' || !isAt(user, store, content.formData.applyId, [page]),
  };
}

/** The page names the creditors that are chosen, and keeps by what its return on equity was computed. */
const FOLLOWING = [
  ...['creditorDisplay', 'guarantorRating', 'transactionRating'],
  ...[ROE.roe, ROE.CalcId, ROE0.roe, ROE0.CalcId],
];

/** What its page begins a limit with. */
const BEGUN = ['title', 'primaryMG', 'overdraft', 'limitStatus', 'first'];

const askedLimit = asked('limit_credit_info', 'credit/Limits', {
  forms: ['limitBasicInfo'],
  besides: ['pricingUniqueId', ...FOLLOWING, ...BEGUN],
});

/**
 * Limits come into force by their approval alone, and stay as they were approved. Their amounts move through a service
 * of its own (`backend/business/credit/services/limitAmounts.ts`).
 */
const takesLimit: CollectionRule['takes'] = (limit, user, store) => {
  const { id = '', status, content } = limit;
  const inForce = store.find('limit_credit_info_res', id)?.content.formData;
  if (status === 'RELEASE' || (inForce && !runningFlowsOf(store, content.formData.applyId).length)) {
    return Boolean(inForce && sameBut([], content.formData, inForce));
  }
  return askedLimit.takes(limit, user, store);
};

const specialPrice = begun('pricing_special_apply', ['limitId', 'limitCode', 'custId', 'forfaitingAmount']);

/** The price of a limit, or its special price, is chosen with it. */
const takesPrice: CollectionRule['takes'] = ({ content }, user, store) => {
  const id = String(content.formData.limitUniqueId);
  const special = store.find('pricing_special_apply', id);
  if (special) return specialPrice.takes(special, user, store);
  const limit = store.find('limit_credit_info', id);
  return isAt(user, store, limit?.content.formData.applyId, ['credit/Limits', 'credit/Amendments']);
};

/** With the figures it is kept of which years and whom they are, and for which state of the limit. */
const GATHERED = [
  ...['yearList', 'groupTimeList', 'obligorTimeList', 'vorb', 'bp', 'person', 'custId', 'custName', 'schemaCode'],
  ...['limitState', 'valuesReadAt', 'reGetValues', 'applyIds', 'isTemplatePicked'],
  ...['requestedLimit', 'limitAmount', 'salesName', 'applyDate', 'dateOfRequest'],
];

interface WrittenOnce {
  collection: WrittenOnLimit;
  write: string[];
  page: string;
  /** Each amount, and each industry, has a form of its own. */
  forms: readonly string[];
  /** What those who may change the limit later bring up to date. */
  filled?: readonly string[];
  refusal: string;
  known: string;
}

/** What is written about a limit: once, where the limit is decided on just now, and not for customers. */
const writtenOnLimit = ({ collection, write, page, forms, filled, refusal, known }: WrittenOnce): CollectionRule => ({
  write,
  takes({ id = '', content: { formData } }, user, store) {
    const before = store.find(collection, id)?.content.formData;
    if (before && before.limitId !== formData.limitId) return false;
    // Nothing is decided by a draft that belongs to no limit.
    if (!formData.limitId) return true;
    const limit = store.find('limit_credit_info', String(formData.limitId));
    const mayChange = (...fields: string[]) => Boolean(before && sameBut(fields, formData, before));
    return runningFlowsOf(store, limit?.content.formData.applyId).some(
      (process) =>
        worksOn({ store, user }, process.id, [page]) ||
        (filled &&
          mayChange(...filled) &&
          worksOn({ store, user }, process.id, ['credit/Limits', 'credit/Amendments'])),
    );
  },
  refusal,
  filledIn: {
    pages: { [page]: { forms, besides: GATHERED } },
    at: ({ content }, store) =>
      runningFlowsOf(
        store,
        store.find('limit_credit_info', String(content.formData.limitId))?.content.formData.applyId,
      ),
  },
  objection: ({ id, content: { formData } }, store) =>
    formData.limitId &&
    store.all(collection).some((one) => one.id !== id && one.content.formData.limitId === formData.limitId)
      ? known
      : undefined,
  isKept: () => true,
  isOf: () => false,
  isHidden({ createdUserId, content }, user, store) {
    const limit = store.find('limit_credit_info', String(content.formData.limitId));
    return isBarred({ store, user }, collection, limit?.content.formData.applyId, createdUserId);
  },
});

const request = writtenOnLimit({
  collection: 'limit_credit_request',
  write: ['Sales'],
  page: 'credit/Requests',
  forms: ['LessFourM', 'HC', 'Transaction', 'Transportation', 'IND'].map((kind) => `CreditRequest${kind}`),
  refusal: '授信申请书由客户经理在流程中填写 / The account manager writes the request in the process of its limit',
  known: '该额度已有授信申请书，请刷新页面 / The limit has its request already, please open the page anew',
});

const report = writtenOnLimit({
  collection: 'limit_credit_report',
  write: ['CA', 'CFO'],
  page: 'credit/Reports',
  forms: ['LessFourM', 'HC', 'HC1', 'NoHC', 'NoHC1'].map((kind) => `CreditReport${kind}`),
  filled: FILLED,
  refusal: '授信报告由授信分析人员在流程中填写 / The analyst writes the report in the process of its limit',
  known: '该额度已有授信报告，请刷新页面 / The limit has its report already, please open the page anew',
});

/** What shall move between limits, or within one: whoever wrote it may correct it until it is done. */
const movement: CollectionRule = {
  takes: ({ createdUserId, content }, user) => createdUserId === user.id && !content.formData.isMoved,
};

/** What a limit earns the firm, and how its customer was rated for that, isn't for the customer. */
const toPartners: CollectionRule['toPartners'] = (limit) => {
  const { content } = limit;
  return { ...limit, content: { ...content, formData: omit(content.formData, Object.values(ROE)) } };
};

const CHOICE = { forms: ['AddCreditCustomerInfo', 'AnnualCreditCustomerInfo'] };

/** Who approves goes by the amount. */
const CHOSEN = ['totalCreditAmount', 'RatingAuthorityHolder'];

export const rules: Rules = {
  // What the firm thinks of its customers.
  customer_launder_grade: {},
  limit_amend_info: asked('limit_amend_info', 'credit/Amendments', {
    forms: ['limitAmendInfo'],
    besides: [...AMENDED_KINDS, ...FOLLOWING],
  }),
  limit_analysis_info: filledIn({ 'credit/AnalysisApplication': 'analysisApplication' }),
  limit_annual_review: filledIn({ 'credit/AnnualReview': 'annualReview' }),
  limit_borrow_info: movement,
  limit_credit_approvePost: filledIn({
    'credit/Reviewers': { forms: [], besides: ['totalCreditAmount', 'approvePosts'] },
  }),
  limit_credit_authority: { write: ['CRO', 'admin'] },
  limit_credit_report: report,
  limit_credit_request: request,
  limit_credit_info: {
    customer: 'custId',
    toPartners,
    ...askedLimit,
    takes: takesLimit,
    objection: staysWithCustomer('limit_credit_info'),
  },
  limit_op_contract: { write: ['OP', 'OPTL'] },
  limit_quotation_collection: { takes: takesPrice },
  limit_rating_choose: filledIn({ 'credit/RatingReview': 'ratingReviewCustomerChoose' }),
  limit_split_info: movement,
  limit_annual_approvePost: filledIn({ 'credit/ApprovalPosts': { forms: ['annualApprovePost'], besides: CHOSEN } }),
  // What was chosen for the former customers goes when they are gathered anew.
  limit_annual_choose: filledIn({
    'credit/CustomerChoice': CHOICE,
    'credit/LimitApply': CHOICE,
  }),
  // Whom it concerns is gathered into its released copy, too.
  limit_credit_apply: {
    copies: { 'PUT documents/updateFields': 'staff' },
    // What was approved changes only in a process.
    takes: ({ id, status }, user, store) =>
      (status !== 'RELEASE' || flowsOf(store, id).length > 0) &&
      isAt(user, store, id, ['credit/OnlineDocument', 'credit/LimitApply', 'credit/Correction']),
    isKept: ({ status }) => status !== 'NEW',
  },
  pricing_special_apply: specialPrice,
  // Kept by the pricing engine.
  prApp_report: {},
  zx_dcAccount: { write: ['CA'] },
  zx_dcRelation: { write: ['CA'] },
};
