/*
 * Declares the approval of a lawsuit: Collector or Legal begins it, Legal submits the application
 * or sends it back, and the CRO gives an opinion. The process carries the id of the case as
 * litigationUniqueId. Both the subject and the check on the application go by that key, so they
 * have to agree on it.
 */
import { approval, opinion, sendBack, shown, submit, unitOf } from '@backend/workflow/definition';
import { isAnswered } from '@/business/litigation/application';
import { CASES } from '@/business/litigation/records';
import { beginLawsuit, claimedIn, endLawsuit, hasClaims, remarksOnPaid } from './applications';

/** Who is sued for whom follows from the agreements. */
const LAWSUIT = {
  forms: ['lawsuitCase'],
  besides: ['custEnName', 'litigationOperator', 'litigationTime', 'isCaseOver'],
};
const lawsuit = ['lawsuitCase', ['基本信息', 'Basic information'], 'litigation/Case', LAWSUIT, hasClaims] as const;
const application = unitOf(['lawsuitApplication', ['诉讼申请表', 'Application form'], 'litigation/Application'], {
  // Whether the application is filled in is judged by the case as it is stored, not by what the
  // step sends. When no case is found, isAnswered judges an empty form.
  holds: (store, { litigationUniqueId }) =>
    isAnswered(store.find(CASES.collectionName, String(litigationUniqueId ?? ''))?.content.formData ?? {}),
});

export const definitions = [
  approval({
    key: 'lawsuitApplication',
    name: ['诉讼申请流程', 'Application for a lawsuit'],
    unit: lawsuit,
    subject: {
      key: 'litigationUniqueId',
      collection: CASES.collectionName,
      pages: { 'litigation/Application': 'lawsuitApplication' },
      form: 'lawsuitCase',
    },
    steps: [
      [1, ['基本信息', 'Basic information'], ['Collector', 'Legal']],
      [
        2,
        ['诉讼申请', 'Lawsuit application'],
        ['Legal'],
        { units: [shown(unitOf(lawsuit)), application], operations: [submit(), sendBack()] },
      ],
      [
        3,
        ['风险总监审批', 'Approval by the CRO'],
        ['CRO'],
        { units: [shown(unitOf(lawsuit)), shown(application), opinion()] },
      ],
    ],
    keeps: { custId: null, custCode: null },
    amounts: claimedIn,
    remarks: remarksOnPaid,
    onStart: beginLawsuit,
    onEnd: endLawsuit,
  }),
];
